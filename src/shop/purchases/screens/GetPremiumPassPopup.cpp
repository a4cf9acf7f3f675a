#include "shop/purchases/screens/GetPremiumPassPopup.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "liveops/events/EventModel.h"
#include "shop/purchases/IAPManager.h"
#include "shop/purchases/PremiumPasses.h"
#include "shop/purchases/screens/OfferView.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(GetPremiumPassPopup)

void GetPremiumPassPopup::Initialize(Canvas* i_activeCanvas, Callback i_dismissAction) {
    BasePopup::Initialize(i_activeCanvas, std::move(i_dismissAction));
    BindButton();
    GlobalCallbacks::OnIapItemPurchased.Register(this, &GetPremiumPassPopup::OnPurchaseSuccessfullCB);
    GlobalCallbacks::OnIapItemFailed.Register(this, &GetPremiumPassPopup::OnPurchaseFailedCB);
    GlobalCallbacks::OnEventsExpired.Register(this, &GetPremiumPassPopup::OnEventsExpiredCB);
}

void GetPremiumPassPopup::CleanUp() {
    purchaseButton->SetActionCallback({});
    GlobalCallbacks::OnIapItemPurchased.Unregister(this, &GetPremiumPassPopup::OnPurchaseSuccessfullCB);
    GlobalCallbacks::OnIapItemFailed.Unregister(this, &GetPremiumPassPopup::OnPurchaseFailedCB);
    GlobalCallbacks::OnEventsExpired.Unregister(this, &GetPremiumPassPopup::OnEventsExpiredCB);
}

void GetPremiumPassPopup::SetDescriptor(std::shared_ptr<Gravewild::Events::EventModel> event) {
    eventDescriptor = std::move(event);
    if (!eventDescriptor) return DisableObject();
    const std::string sku = eventDescriptor->BattlePassSku();
    const Quillstone::StoreProduct* listed = IAPManager::instance()->GetStoreProductWithId(sku);
    purchaseButton->SetButtonText(listed ? listed->localizedPriceString : Locale::GetString("String_tap_for_price"));
    Offers::FillIcons(rewardIconsRef, PremiumPasses::RewardsOf(sku));
}

void GetPremiumPassPopup::BindButton() {
    purchaseButton->SetActionCallback({this, &GetPremiumPassPopup::OnPurchasePressedCB});
}

void GetPremiumPassPopup::OnPurchasePressedCB() {
    const Ref<IAPManager> store = IAPManager::instance();
    const IAPManager::Product pass = store->GetPremiumPass(eventDescriptor->BattlePassSku());
    if (!pass) return;
    PremiumPasses& passes = *PremiumPasses::instance();
    passes.Order(pass->simpleID, eventDescriptor->eventId);
    if (!store->PurchaseProduct(pass)) return passes.Withdraw(pass->simpleID);
    purchaseButton->SetActionCallback({});
    store->ShowPurchasePopup();
}

bool GetPremiumPassPopup::IsOwnPass(const IAPProduct* product) const {
    return eventDescriptor && product->simpleID == eventDescriptor->BattlePassSku();
}

void GetPremiumPassPopup::OnPurchaseSuccessfullCB(IAPProduct* product) {
    if (IsOwnPass(product)) DisableObject();
}

void GetPremiumPassPopup::OnPurchaseFailedCB(IAPProduct* product) {
    if (!IsOwnPass(product)) return;
    IAPManager::instance()->ShowFailPopup();
    BindButton();
}

// The pass would now be that of the next run, and not open what the player has climbed to.
void GetPremiumPassPopup::OnEventsExpiredCB(const List<std::string>& eventIds) {
    if (eventDescriptor && eventIds.Contains(eventDescriptor->eventId)) DisableObject();
}
