#include "shop/purchases/IAPManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/map/MapMenu.h"
#include "online/cloud/CloudBackup.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/session/OnlineManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/deals/DealsManager.h"
#include "shop/purchases/PremiumPasses.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(IAPManager)

namespace {

void UpdateIAPAnalytics(int purchases) {
    static const List<int> kMilestones{3, 5, 10, 15, 20, 30, 40};
    if (kMilestones.Contains(purchases))
        AnalyticsManager::instance()->SendAdjustEvent(fmt::format("{}_iap_count", purchases));
}

void CountOne(ProtectedInt& counter) {
    counter = counter.Get() + 1;
}

std::shared_ptr<Reward> SugarloafReward(int amount) {
    return std::make_shared<Reward>(RewardType::Sugarlof, ItemIds::kSugarloaf, static_cast<float>(amount));
}

void GrantDeal(const std::string& dealId) {
    const std::shared_ptr<Chest> chest = RewardsManager::NewChest(dealId);
    chest->CollectChestItems_NoClaim(SummonType::Standard_Hero);
    PopupReferences::instance()->ShowRewardsPopup(chest->rewards);
}

void GrantBundle(const std::string& bundleId) {
    const Ref<BundlesManager> bundles = BundlesManager::instance();
    if (const auto bundle = bundles->GetKnownBundle(bundleId)) bundle->Purchase();
    // The purchase of a run that is over must not count against the next one.
    if (!bundles->GetBundle(bundleId)) bundles->RequestRefresh();
}

}  // namespace

std::string& IAPManager::pendingBundleOrDealId() {
    return GameLoadingManager::instance()->pendingDealsOrBundlesID;
}

bool IAPManager::PurchaseProduct(const Product& product) {
    if (iapInProgress && !iapFromPreviousSession) return false;
    iapInProgress = nullptr;
    iapFromPreviousSession = false;
    // The SDK outlives a restart, so it may be ready while this manager does not listen to it yet.
    if (!OnlineManager::HasInternet() || !hasProducts || !QuillstoneSDK::Instance().purchasingAvailable) {
        ShowFailPopup();
        return false;
    }

    const std::string& id = product->InGameID;
    if (GetDealProduct(id) || GetBundleProduct(id)) {
        pendingBundleOrDealId() = id;
        GameLoadingManager::instance()->pendingDealRun = DealsManager::instance()->GetRun(id);
    }
    // What is being bought has to survive a game that is killed at the checkout.
    if (!SaveBeforehand()) {
        pendingBundleOrDealId().clear();
        return false;
    }
    const auto economyChange = AnalyticsManager::CreateEconomyChange(GetRewardListForIAP(*product));
    iapInProgress = product;
    QuillstoneSDK::PurchaseProduct(product->simpleID, economyChange, id, false);
    return true;
}

void IAPManager::OnDelivered(const Quillstone::Purchase& purchase) {
    PurchaseSuccessful(purchase);
    // What the content no longer lists stays with the store, which sends it again to a later launch.
    if (!openTransactions.Contains(purchase.transactionId)) return;
    GameStateManager::Instance()->TellOnceSaved({this, [this, purchase] { StartTask(ConfirmOnceBackedUp(purchase)); }});
}

// The next launch may take the cloud's save in place of this one. What the store sends again is known by its id.
Routine IAPManager::ConfirmOnceBackedUp(Quillstone::Purchase purchase) {
    co_await CloudManagerRunner::instance()->backup().Arrival();
    QuillstoneSDK::ConfirmPurchase(purchase);
    openTransactions.Remove(purchase.transactionId);
}

void IAPManager::PurchaseSuccessful(const Quillstone::Purchase& purchase) {
    if (openTransactions.Contains(purchase.transactionId)) return;
    const std::string& sku = purchase.purchasedProduct.id;
    const Product product = FindDelivered(sku);
    EndPurchaseOf(sku);
    if (!product && sku != preregProductId) return ShowFailPopup();
    if (!purchase.transactionId.empty()) openTransactions.push_back(purchase.transactionId);
    if (sku == preregProductId) {
        AddPreregistrationReward();
        SaveAtOnce();
        return;
    }

    DismissBlockingPopup();
    CountOne(GameLoadingManager::instance()->addedPurchases);
    UpdateIAPAnalytics(GameLoadingManager::instance()->addedPurchases.Get());
    if (product->type != IAPProductType::Pass && !BelongsToAnEarlierRun(*product)) product->IncreasePurchased();
    if (product->InGameID == pendingBundleOrDealId()) pendingBundleOrDealId().clear();
    NotificationCenter::PostNotification(kPurchaseSucceeded, "");
    // Beneath the thanks of the packs' page, if that is open.
    if (product->type == IAPProductType::Sugarlof)
        PopupReferences::instance()->ShowRewardsPopup(SugarloafReward(product->AmountOfLastPurchase()));
    // A screen that fails must not cost the player the goods.
    Guard([&] { GlobalCallbacks::OnIapItemPurchased.NotifyAction(product.get()); });
    AddProductItems(*product);
}

// Such a deal must not use up the stock of the run that is on now.
bool IAPManager::BelongsToAnEarlierRun(const IAPProduct& product) {
    return product.InGameID == pendingBundleOrDealId() &&
           DealsManager::instance()->GetRun(product.InGameID) != GameLoadingManager::instance()->pendingDealRun;
}

// Offers may share a SKU. Then the one that was being bought is meant, or else one that is running.
IAPManager::Product IAPManager::FindDelivered(std::string_view sku) {
    if (const Product pack = sugarloafShopDic.ValueOr(sku)) return pack;
    if (const Product pass = GetPremiumPass(sku)) return pass;
    List<Product> candidates{FindOffer(pendingBundleOrDealId())};
    if (iapInProgress) candidates.push_back(FindOffer(iapInProgress->InGameID));
    const List<Product> offers = AllOffers();
    for (const Product& offer : offers) {
        candidates.push_back(GetDealProduct(offer->InGameID));
        candidates.push_back(GetBundleProduct(offer->InGameID));
    }
    for (const Product& offer : offers) candidates.push_back(FindOffer(offer->InGameID));
    const int found = candidates.FindIndex([&](const Product& offer) { return offer && offer->simpleID == sku; });
    return found < 0 ? nullptr : candidates[found];
}

void IAPManager::EndPurchaseOf(std::string_view sku) {
    if (!iapInProgress || iapInProgress->simpleID != sku) return;
    iapInProgress = nullptr;
    iapFromPreviousSession = false;
}

void IAPManager::PurchaseFailed(const Quillstone::StoreProduct& storeProduct, const std::string& reason) {
    DismissBlockingPopup();
    pendingBundleOrDealId().clear();
    iapFromPreviousSession = false;
    if (const Product product = std::exchange(iapInProgress, nullptr))
        Guard([&] { GlobalCallbacks::OnIapItemFailed.NotifyAction(product.get()); });
    NotificationCenter::PostNotification(kPurchaseFailed, "");
}

void IAPManager::PurchaseVerificationComplete(const Quillstone::PurchaseVerification& record,
                                              const Quillstone::StoreProduct& storeProduct) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    CountOne(record.state == Quillstone::VerificationState::Passed ? profile.validatedPurchases
                                                                   : profile.failedPurchases);
    GameStateManager::Instance()->RequestSave(false);
    OnlineManager::instance()->ForceUploadProfile();
}

RewardList IAPManager::GetRewardListForIAP(const IAPProduct& product) {
    if (product.type == IAPProductType::Chest) return RewardsManager::NewChest(product.InGameID)->rewards;
    if (product.type == IAPProductType::Sugarlof) return {SugarloafReward(product.amount)};
    if (product.type == IAPProductType::Pass) return {};
    const auto bundle = BundlesManager::instance()->GetKnownBundle(product.InGameID);
    return bundle ? bundle->rewards : RewardList();
}

void IAPManager::AddProductItems(const IAPProduct& product) {
    switch (product.type) {
        case IAPProductType::Chest: GrantDeal(product.InGameID); break;
        case IAPProductType::Bundle: GrantBundle(product.InGameID); break;
        case IAPProductType::Pass: PremiumPasses::instance()->OnDelivered(product.simpleID); break;
        case IAPProductType::Sugarlof:
            RewardsManager::instance()->CollectReward(*SugarloafReward(product.AmountOfLastPurchase()));
            break;
    }
    SaveAtOnce();
    if (MapMenu::exists()) MapMenu::instance()->Refresh();
}

std::shared_ptr<Reward> IAPManager::GetPreregistrationReward() {
    return std::make_shared<Reward>(RewardType::Weapon, preregistrationWeaponId, 0);
}

void IAPManager::AddPreregistrationReward() {
    RewardsManager::instance()->CollectReward(*GetPreregistrationReward());
    preregistrationRewardReceived = true;
}

void IAPManager::ShowPurchasePopup() {
    DismissBlockingPopup();
    purchasePopup = PopupReferences::instance()->ShowBlockingPopup(Locale::GetString("String_Purchase_Title"),
                                                                   Locale::GetString("String_Purchase_Connecting"));
}

void IAPManager::DismissBlockingPopup() {
    if (const Ref<BlockingPopupBehavior> popup = std::exchange(purchasePopup, nullptr)) popup->DisableObject();
}

void IAPManager::ShowSuccessPopup() {
    DismissBlockingPopup();
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Purchase_Succes_Title"),
                                               Locale::GetString("String_Purchase_Succes"));
}

void IAPManager::ShowFailPopup() {
    DismissBlockingPopup();
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Purchase_Title"),
                                               Locale::GetString("String_Purchase_Fail"));
}

bool IAPManager::CanRefreshMarket(DateTime refreshDate) {
    if (!GameLoadingManager::instance()->HasFlag(GeneralFlags::eResetMarket_upd4)) return true;
    return OnlineManager::instance()->IsCurrentTimeValid() && TimerUtility::CurrentTime() >= refreshDate;
}
