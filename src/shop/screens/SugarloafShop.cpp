#include "shop/screens/SugarloafShop.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "shop/purchases/IAPManager.h"
#include "shop/purchases/IAPProduct.h"
#include "telemetry/ads/AdsManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(SugarloafShop)

namespace {

// A pack pays twice the first time, and says so. All amounts end in 0, so that one form of the noun fits them.
std::string PackAmountText(const IAPProduct& pack) {
    if (pack.noPurchased == 0) return fmt::format("<color=yellow>{0}</color> <color=green>+{0}</color> ", pack.amount);
    return fmt::format("<color=yellow>{}</color> {}", pack.amount, Locale::GetString("String_packs_sugarloaves"));
}

}  // namespace

void SugarloafShop::OnCreate() {
    for (int i = 0; i < shopObjectsList.count(); ++i)
        shopObjectsDic[fmt::format("hc_pack{}", i + 1)] = shopObjectsList[i];
    NotificationCenter::AddObserver({this, &SugarloafShop::IAPListReceived}, IAPManager::kListReceived);
    NotificationCenter::AddObserver({this, &SugarloafShop::IapPurchaseFailed}, IAPManager::kPurchaseFailed);
    // The event tells what was delivered, which need not be what this page last asked for.
    GlobalCallbacks::OnIapItemPurchased.Register(this, &SugarloafShop::IapPurchaseSuccesfull);
    cargoButton->AddListener(this, &SugarloafShop::GoToCargo);
    QuillstoneSDK::Ads().offerwallClosed.Add(this, &SugarloafShop::RefreshCargo);
}

void SugarloafShop::ShowContent() {
    gameObject().SetActive(true);
    RefreshCargo();
    if (!IAPManager::instance()->availableProducts.empty()) return Refresh();
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Purchase_Title"),
                                               Locale::GetString("String_Purchase_Store_Fail"));
}

void SugarloafShop::RefreshCargo() {
    cargoButton->gameObject().SetActive(AdsManager::instance()->IsOfferwallAvailable());
}

void SugarloafShop::GoToCargo() {
    AdsManager::instance()->ShowOfferWall();
}

void SugarloafShop::Refresh() {
    const IAPManager& store = *IAPManager::instance();
    for (const auto& [id, product] : store.availableProducts) {
        const Ref<GameObject> card = shopObjectsDic.ValueOr(id);
        const std::shared_ptr<IAPProduct> pack = store.sugarloafShopDic.ValueOr(id);
        if (product.availableToPurchase && card && pack) FillCard(*card, pack);
    }
}

void SugarloafShop::FillCard(GameObject& card, const std::shared_ptr<IAPProduct>& pack) {
    card.GetComponentInChildren<Label>(true)->SetText(PackAmountText(*pack));
    card.Find("PriceHolder")
        ->GetComponentInChildren<Label>(true)
        ->SetText(IAPManager::instance()->PriceText(pack->simpleID));
    const Ref<Button> button = card.GetComponentInChildren<Button>(true);
    button->RemoveAllListeners();
    button->AddListener([pack] { BuySugarloaf(pack); });
}

void SugarloafShop::BuySugarloaf(const std::shared_ptr<IAPProduct>& pack) {
    if (IAPManager::instance()->PurchaseProduct(pack)) IAPManager::instance()->ShowPurchasePopup();
}

void SugarloafShop::IapPurchaseSuccesfull(IAPProduct*) {
    if (!gameObject().activeInHierarchy()) return;
    Refresh();
    IAPManager::instance()->ShowSuccessPopup();
}

void SugarloafShop::IapPurchaseFailed(const Notification&) {
    if (!gameObject().activeInHierarchy()) return;
    Refresh();
    IAPManager::instance()->ShowFailPopup();
}
