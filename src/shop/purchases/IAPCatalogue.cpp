/*
 * Builds the list of products that the store is asked for, starts the store and keeps what it
 * reports. Init waits for the data behind the offers, then RefreshProductList gathers currency
 * packs, deals, bundles and passes, and subscribes to the store's signals before purchasing
 * starts. GetAvailableProducts later copies the store's answer and marks the shop as having
 * products. The remaining methods find a product by its in-game id, or its price text by its store
 * id.
 */
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/util/CommonUtils.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/content/ContentRecords.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/chests/ChestsManager.h"
#include "shop/bundles/BundlesManager.h"
#include "shop/deals/DealsManager.h"
#include "shop/purchases/IAPManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

// The prices are for reference only: the store names the one that is charged.
const OrderedMap<std::string, float> premiumPassPricePointDict{
    {"premium_pass_1", 0.99f},   {"premium_pass_2", 1.99f},   {"premium_pass_3", 2.99f},
    {"premium_pass_5", 4.99f},   {"premium_pass_15", 14.99f}, {"premium_pass_20", 19.99f},
    {"premium_pass_50", 49.99f}, {"premium_pass_100", 99.99f}};

IAPManager::Product CreatePassItem(std::string_view passId) {
    // The pass id serves both as the in-game id and as the store id.
    const auto pass = IAPProduct::Create(IAPProductType::Pass, passId, passId, "Premium Pass");
    pass->amount = 1;
    return pass;
}

// The same store id fills every store's field, so a product has one id across all of them.
Quillstone::CrossPlatformProduct Consumable(const std::string& name, const std::string& storeId) {
    return {Quillstone::ProductType::Consumable, name, storeId, storeId, storeId, storeId, storeId};
}

}  // namespace

Routine IAPManager::Init() {
    co_await Until([this] { return csvLoaded && OnlineManager::HasInternet(); });
    // AllOffers takes bundles from bundlesShopDic as it stands, so one that is added after the
    // list is built stays out until the next refresh.
    co_await Until([] { return BundlesManager::exists() && BundlesManager::instance()->HasEvaluatedBundles(); });
    // A deal that is still owed may be delivered at once, and its goods are a chest.
    co_await Until(
        [] { return ChestsManager::instance()->IsAvailable() && DealsManager::instance()->HasBuiltModels(); });
    // The cloud's save would take what is delivered now with the local one.
    co_await Until([] { return !CloudManagerRunner::instance()->IsCloudSaveUnsettled(); });
    RefreshProductList();
    // Needs the list built just above, and the signals that RefreshProductList has connected, so
    // that the result of this start is heard.
    QuillstoneSDK::InitPurchasing(cpProduct, true);
}

bool IAPManager::IsShopReady() {
    const OnlineManager& online = *OnlineManager::instance();
    // The schedule is tested for null before it is asked whether it is empty. The last condition
    // holds only once the store's list has been read.
    return online.IsCurrentTimeValid() && online.GetScheduling() && !online.GetScheduling()->empty() &&
           instance()->hasProducts;
}

bool IAPManager::ResetBehaviour() {
    // The signals hold this object's address, so they are disconnected before the base class
    // resets it.
    Unsubscribe();
    return LoomSingleton::ResetBehaviour();
}

void IAPManager::RefreshProductList() {
    sugarloafShopDic = GameLoadingManager::instance()->sugarloafShopDic;
    // A purchase left pending is looked up again by its saved id. The result is null when no known
    // offer has that id, and then nothing counts as carried over from the previous session.
    iapInProgress = FindOffer(pendingBundleOrDealId());
    iapFromPreviousSession = iapInProgress != nullptr;
    // Closes the shop, through IsShopReady, until GetAvailableProducts has read the store's list
    // again.
    hasProducts = false;

    List<Product> products = sugarloafShopDic.Values();
    products.Append(AllOffers());
    for (const auto& [passId, price] : premiumPassPricePointDict) products.push_back(GetPremiumPass(passId));
    cpProduct.clear();
    OrderedSet<std::string> listed;
    for (const Product& product : products) {
        // Offers may share a store id, and the store is given each id from this loop once. If a
        // deal and a bundle both use one, the deal's name is listed, because deals are appended
        // before bundles.
        if (listed.Add(product->iap_ID)) cpProduct.push_back(Consumable(product->simpleID, product->iap_ID));
    }
    cpProduct.push_back(Consumable(preregProductId, preregProductId));
    Subscribe();
}

void IAPManager::Subscribe() {
    Quillstone::PurchaseSignals& store = QuillstoneSDK::Purchases();
    store.OnPurchasingInitialized.Add(this, &IAPManager::InitSucces);
    store.OnPurchasingInitializeFailure.Add(this, &IAPManager::InitFail);
    store.OnProductPurchaseSuccess.Add(this, &IAPManager::OnDelivered);
    store.OnProductPurchaseFailed.Add(this, &IAPManager::PurchaseFailed);
    store.OnPurchaseVerificationComplete.Add(this, &IAPManager::PurchaseVerificationComplete);
}

// Must mirror Subscribe: a signal connected there and not removed here would go on calling this
// object.
void IAPManager::Unsubscribe() {
    Quillstone::PurchaseSignals& store = QuillstoneSDK::Purchases();
    store.OnPurchasingInitialized.Remove(this, &IAPManager::InitSucces);
    store.OnPurchasingInitializeFailure.Remove(this, &IAPManager::InitFail);
    store.OnProductPurchaseSuccess.Remove(this, &IAPManager::OnDelivered);
    store.OnProductPurchaseFailed.Remove(this, &IAPManager::PurchaseFailed);
    store.OnPurchaseVerificationComplete.Remove(this, &IAPManager::PurchaseVerificationComplete);
}

void IAPManager::InitFail(const std::string& reason) {
    // Only logged. hasProducts stays false from RefreshProductList, so the shop does not count as
    // ready.
    CrashlyticsManager::LogCustom("IAPManager: the store did not start: " + reason, true, true);
}

void IAPManager::GetAvailableProducts() {
    // Leaves the earlier list and hasProducts untouched when purchasing is not available.
    if (!QuillstoneSDK::Instance().purchasingAvailable) return;
    availableProducts.clear();
    for (const Quillstone::StoreProduct& product : QuillstoneSDK::ListAvailableProducts())
        availableProducts[product.id] = product;
    // Set before the notices go out, so a listener that asks IsShopReady already gets the new
    // state.
    hasProducts = true;
    Guard([] { GlobalCallbacks::OnIapItemsAvailable.NotifyAction(); });
    NotificationCenter::PostNotification(kListReceived);
}

IAPManager::Product IAPManager::CreateIapProductForBundle(const GvOnline::Bundle& onlineBundleModel) {
    const Product product =
        IAPProduct::Create(IAPProductType::Bundle, onlineBundleModel.id, onlineBundleModel.iap_id, "No Title");
    // This entry is what brings the bundle into AllOffers, and so into the list for the store.
    bundlesShopDic.Add(onlineBundleModel.id, product);
    return product;
}

IAPManager::Product IAPManager::GetPremiumPass(std::string_view passId) {
    // Checked first, so that an unknown id does not leave an empty entry in the map below.
    if (!premiumPassPricePointDict.Contains(passId)) return nullptr;
    Product& pass = premiumPassProductDict[passId];
    // Created on first request and then kept, so later calls return the same product object.
    if (!pass) pass = CreatePassItem(passId);
    return pass;
}

IAPManager::Product IAPManager::GetDealProduct(std::string_view inGameId) {
    // Looks at active deals only, unlike FindOffer, so a deal that is no longer active gives null.
    const auto deal = DealsManager::instance()->GetActiveModels().ValueOr(inGameId);
    return deal ? deal->iapProduct : nullptr;
}

IAPManager::Product IAPManager::GetBundleProduct(std::string_view inGameId) {
    const auto bundle = BundlesManager::instance()->GetActiveBundle(inGameId);
    return bundle ? bundle->iapProduct : nullptr;
}

IAPManager::Product IAPManager::FindOffer(std::string_view inGameId) {
    // Searches all deals and known bundles, not just the active ones, so a pending purchase can
    // still be matched after its offer has ended. A deal wins over a bundle with the same id.
    if (const auto deal = DealsManager::instance()->GetAllModels().ValueOr(inGameId)) return deal->iapProduct;
    const auto bundle = BundlesManager::instance()->GetKnownBundle(inGameId);
    return bundle ? bundle->iapProduct : nullptr;
}

List<IAPManager::Product> IAPManager::AllOffers() const {
    List<Product> offers;
    for (const auto& [id, deal] : DealsManager::instance()->GetAllModels()) offers.push_back(deal->iapProduct);
    offers.Append(bundlesShopDic.Values());
    return offers;
}

std::string IAPManager::PriceText(std::string_view storeProductId) const {
    // Null when the store has not listed the id, which includes the time before its list arrives;
    // the text then invites a tap instead of naming a price.
    const Quillstone::StoreProduct* listed = GetStoreProductWithId(storeProductId);
    return listed ? CommonUtils::GetLocalizedPriceStringRussianFriendly(listed->localizedPriceString)
                  : Locale::GetString("String_tap_for_price");
}
