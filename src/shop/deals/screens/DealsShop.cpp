/*
 * Runs a tabbed deals screen that redraws itself once a second while a tab is open. Opening it
 * picks the first tab with deals, and ShowDealsTab stores the chosen type in showTabType, from
 * which Refresh and RefreshCountDown take what to draw. Refresh spreads the active deals over the
 * cards that already exist in the scene. A press on a card goes through PurchaseDeal to the
 * IAPManager, and the watcher reports the outcome to OnOutcome, which redraws the cards.
 * HideContent sets showTabType back to none, which also stops the ticks.
 */
#include "shop/deals/screens/DealsShop.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/PointerTrigger.h"
#include "rewards/chests/ChestsManager.h"
#include "shop/deals/DealsManager.h"
#include "shop/deals/SpecialDealsManager.h"
#include "shop/deals/screens/DealPrefab.h"
#include "shop/purchases/IAPManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(DealsShop)

namespace {

using DealType = DealModel::Type;

// In the order of the tabs.
const OrderedMap<DealType, std::string> notificationNamesForType{{DealType::special, "DealsShopSpecial"},
                                                                 {DealType::daily, "DealsShopDaily"},
                                                                 {DealType::weekly, "DealsShopWeekly"},
                                                                 {DealType::monthly, "DealsShopMonthly"}};
constexpr Color dealsTextColor{40 / 255.f, 78 / 255.f, 53 / 255.f, 1};
constexpr Color specialDealsColor = Colors::kWhite;
constexpr Vec3 movemenetTextSpace{0, 5, 0};

// Nothing is kept between calls, so each caller works on the manager's current models.
List<std::shared_ptr<DealModel>> ActiveDeals(DealType type) {
    return DealsManager::OfType(DealsManager::instance()->GetActiveModels(), type);
}

}  // namespace

void DealsShop::OnCreate() {
    watcher.Start({this, &DealsShop::OnOutcome});
    dealsTitle->SetText(Utf8::ToUpper(Locale::GetString("String_Deals_Shop_Title")));
    specialDealsTitle->SetText(Utf8::ToUpper(Locale::GetString("String_Special_Deals")));
    // Has to be read before any label is lowered. The daily tab's label stands for those of all
    // the tabs, so they need the same resting position.
    normalPositionText =
        TabButton(DealType::daily).gameObject().GetComponentInChildren<Label>(true)->transform().localPosition();
    for (const DealType type : notificationNamesForType.Keys()) SetUpTab(type);
}

// The place of a type in the map is its index in tabButtons, so both must keep the same order. A
// type outside the map, such as none, must not be passed.
Button& DealsShop::TabButton(DealType type) const {
    return *tabButtons[notificationNamesForType.Keys().IndexOf(type)];
}

void DealsShop::SetUpTab(DealType type) {
    Button& tab = TabButton(type);
    tab.AddListener({this, [=, this] { ShowDealsTab(type); }});
    tab.gameObject().GetComponentInChildren<Label>(true)->SetColor(type == DealType::special ? specialDealsColor
                                                                                             : dealsTextColor);
    const Ref<PointerTrigger> pointer = tab.gameObject().GetComponent<PointerTrigger>();
    pointer->down.Add({this, [=, this] { LowerLabel(type, true); }});
    // On release the open tab's label stays down and the others go back up. showTabType is read at
    // that moment, not when the listener is added.
    pointer->up.Add({this, [=, this] { LowerLabel(type, type == showTabType); }});
}

void DealsShop::LowerLabel(DealType type, bool lowered) {
    Transform& label = TabButton(type).gameObject().GetComponentInChildren<Label>(true)->transform();
    // Measured from the resting position, not the current one, so repeated calls don't add up: a
    // label resting at y 20 goes to 15 however often it is lowered.
    label.SetLocalPosition(lowered ? normalPositionText - movemenetTextSpace : normalPositionText);
}

void DealsShop::ShowContent() {
    if (SpecialDealsManager::exists()) SpecialDealsManager::instance()->dealsShop = this;
    content->SetActive(true);
    if (IAPManager::instance()->hasProducts) return ShowDefaultTab();
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Purchase_Title"),
                                               Locale::GetString("String_Purchase_Store_Fail"));
}

void DealsShop::HideContent() {
    if (SpecialDealsManager::exists()) SpecialDealsManager::instance()->dealsShop = nullptr;
    content->SetActive(false);
    // ShowDealsTab ignores the type that is already open, so without this the next opening would
    // not draw that tab again.
    showTabType = DealType::none;
}

void DealsShop::ShowTabsWithDeals() {
    for (const DealType type : notificationNamesForType.Keys())
        TabButton(type).gameObject().SetActive(!ActiveDeals(type).empty());
}

void DealsShop::ShowDefaultTab() {
    ShowTabsWithDeals();
    for (const DealType type : notificationNamesForType.Keys()) {
        if (!ActiveDeals(type).empty()) return ShowDealsTab(type);
    }
    HideContent();
}

void DealsShop::ShowDealsTab(DealType type) {
    if (type == showTabType) return;
    // The deals may have run out since the tab buttons were last set. The buttons are then brought
    // up to date and the open tab stays as it is.
    if (ActiveDeals(type).empty()) return ShowTabsWithDeals();
    // Set before the calls below, since Refresh and RefreshCountDown read it.
    showTabType = type;
    for (const DealType tab : notificationNamesForType.Keys()) {
        const bool special = tab == DealType::special;
        const Sprite* selected = special ? specialSelectedSprite : selectedSprite;
        const Sprite* deselected = special ? specialDeselectedSprite : deselectedSprite;
        TabButton(tab).gameObject().GetComponent<Image>()->SetSprite(tab == type ? selected : deselected);
        LowerLabel(tab, tab == type);
    }
    dealsTitle->gameObject().parent()->SetActive(type != DealType::special);
    specialDealsTitle->gameObject().parent()->SetActive(type == DealType::special);
    Refresh();
    RefreshCountDown();
    MarketShopMenu::instance()->NotificationDiscovered(notificationNamesForType.At(type));
}

void DealsShop::OnUpdate() {
    // With no tab open the test ends before the subtraction, so the timer stands still.
    if (showTabType == DealType::none || (refreshTimer -= Time::delta()) > 0) return;
    refreshTimer = 1;
    Refresh();
    RefreshCountDown();
}

void DealsShop::Refresh() {
    const bool special = showTabType == DealType::special;
    dealsContent->SetActive(!special);
    specialDealsContent->SetActive(special);
    const auto cards = (special ? specialDealsContent : dealsContent)->GetComponentsInChildren<DealPrefab>(true);
    // Starts over at each redraw, so the patterns don't wander from tick to tick. With 3 patterns,
    // special cards 0 to 4 get patterns 0, 1, 2, 0 and 1.
    paternIndex = 0;
    int used = 0;
    for (const auto& deal : ActiveDeals(showTabType)) {
        const std::string& sku = deal->iapProduct->simpleID;
        // A skipped deal takes no card: the count grows only when a card is filled, so the filled
        // cards stay together at the front and the loop at the end hides the rest.
        if (used == cards.count() || !IAPManager::instance()->GetStoreProductWithId(sku)) continue;
        // A preview, since drawing a chest every second would use up its decks.
        const RewardList goods = ChestsManager::instance()->RandomPreviewChestContents(deal->Id).value_or(RewardList());
        if (goods.empty()) continue;
        SetUpCard(*cards[used], deal->iapProduct);
        cards[used++]->SetGoods(goods, IAPManager::instance()->PriceText(sku));
    }
    for (int i = 0; i < cards.count(); ++i) cards[i]->gameObject().SetActive(i < used);
    CheckClaimBadge();
}

void DealsShop::SetUpCard(DealPrefab& card, const std::shared_ptr<IAPProduct>& product) {
    // The same card is set up again every second, so the listener of the last pass has to go
    // before a new one is added.
    card.RemoveAllButtonListeners();
    card.SetPurchasable(product->CanBePurchased());
    if (product->CanBePurchased()) card.AddPurchaseCallback({this, [=, this] { PurchaseDeal(product); }});
    card.SetInStock(product->Stock());
    auto* special = dynamic_cast<SpecialDealPrefab*>(&card);
    if (!special) return;
    special->SetExtraValue(product->prettyExtraValue);
    special->SetTitleText(product->reffrenceName);
    if (!specialDealsPatternSprite.empty())
        special->SetBgPattern(specialDealsPatternSprite[paternIndex++ % specialDealsPatternSprite.count()]);
}

void DealsShop::CheckClaimBadge() {
    const auto& seen = GameLoadingManager::instance()->savedMarketsInformation;
    for (const auto& [type, name] : notificationNamesForType) {
        // One type with deals that hasn't been discovered is enough to keep the shop's own
        // notification. Types without deals don't count.
        if (!ActiveDeals(type).empty() && !seen.ValueOr(name).hasBeenDiscovered) return;
    }
    MarketShopMenu::instance()->NotificationDiscovered("DealsShop");
}

void DealsShop::RefreshCountDown() {
    const auto deals = ActiveDeals(showTabType);
    if (deals.empty()) return dealsTimer->SetText("");
    // The first deal's end stands for the whole tab.
    const std::string timeLeft = TimerUtility::FormatTimeInterval(deals.front()->TimeLeftToExpire());
    dealsTimer->SetText(timeLeft);
    specialDealsTimer->SetText(Locale::GetString("String_Ends_in") + ": <color=yellow><b>" + timeLeft);
}

void DealsShop::PurchaseDeal(const std::shared_ptr<IAPProduct>& product) {
    if (IAPManager::instance()->PurchaseProduct(product)) IAPManager::instance()->ShowPurchasePopup();
}

void DealsShop::OnOutcome(bool succeeded) {
    // The watcher is started in OnCreate, not on opening, so an outcome can arrive while the
    // screen is closed. It is ignored then.
    if (!content->activeInHierarchy()) return;
    Refresh();
    PurchaseWatcher::ShowOutcome(succeeded);
}

void DealsShop::SpecialOfferExpire() {
    TabButton(DealType::special).RemoveAllListeners();
}
