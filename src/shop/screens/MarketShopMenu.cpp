#include "shop/screens/MarketShopMenu.h"

#include "core/locale/Locale.h"
#include "core/tables/ClientMarketData.h"
#include "guilds/GuildsRaidsManager.h"
#include "home/BottomContentMenu.h"
#include "liveops/offers/ResetMoment.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "shop/markets/MarketManager.h"
#include "shop/markets/MarketSales.h"
#include "shop/purchases/IAPManager.h"
#include "shop/screens/CinemaShop.h"
#include "shop/screens/MarketShopButton.h"
#include "shop/screens/OldClientShops.h"
#include "shop/screens/ServerShop.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(MarketShopMenu)
REGISTER_ACTIONS(MarketShopMenu, OnBackPressed)

namespace {

OrderedMap<std::string, MarketInfo>& SavedMarkets() {
    return GameLoadingManager::instance()->savedMarketsInformation;
}

const MarketManager::Models& ActiveMarkets() {
    return MarketManager::instance()->GetActiveModels();
}

// A market without an end has the earliest date for one.
bool HasEnded(const MarketInfo& market) {
    return market.marketEndDate != DateTime::Min() && market.marketEndDate < TimerUtility::CurrentTime();
}

bool IsOfLockedRaids(const Markets::MarketModel& market) {
    const GuildsRaidsManager& guilds = *GuildsRaidsManager::instance();
    return market.Id.find("Raid") != std::string::npos && (guilds.BlockGuildsAndRaids() || guilds.IsMissionLocked());
}

}  // namespace

bool MarketShopMenu::IsValid() {
    return IAPManager::IsShopReady() && OnlineManager::instance()->GetContentCache(ContentKeysEnum::Chests);
}

bool MarketShopMenu::IsClientMarket(std::string_view id) {
    return ClientMarketData::Get().ClientMarkets.Contains(id);
}

void MarketShopMenu::OnCreate() {
    LoomSingleton::OnCreate();
    serverShop->oldClientShopsRef = oldClientShopsRef;
    oldClientShopsRef->serverShopRef = serverShop;
    ClearServerShopData();
}

void MarketShopMenu::OnStart() {
    GlobalCallbacks::ContentManagerHasRefreshedDueToSchedulingUpdate.RegisterOnce(this,
                                                                                  &MarketShopMenu::RequestShopUpdate);
    GlobalCallbacks::OnIapItemsAvailable.RegisterOnce(this, &MarketShopMenu::UpdateShop);
}

void MarketShopMenu::OpenOn(ClientShopTab tab) {
    if (!IsContentActive()) BottomContentMenu::instance()->ShowShop();
    ShowClientShopTab(tab);
}

void MarketShopMenu::ShowContent() {
    sessionExpirePopupIsActive = false;
    if (!IsValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    UpdateServerShopData();
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    MapManager::instance()->DisableControls(false);
    safeAreaRef->SetActive(true);
    oldClientShopsRef->ShowTab(ClientShopTab::DealsShop);
    EventListeners::instance()->RegisterBackButtonListener({this, &MarketShopMenu::OnBackPressed});
}

void MarketShopMenu::HideContent(bool enableMapControls) {
    if (enableMapControls && MapManager::exists()) MapManager::instance()->EnableControls();
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    if (BottomContentMenu::exists()) BottomContentMenu::instance()->CloseMenu(MainMenuButton::Shop);
    safeAreaRef->SetActive(false);
    serverShop->HideContent();
    oldClientShopsRef->CloseAllTabs();
    if (EventListeners::exists())
        EventListeners::instance()->RemoveBackButtonListener({this, &MarketShopMenu::OnBackPressed});
}

void MarketShopMenu::ShowClientShopTab(ClientShopTab tab) {
    if (IsContentActive()) oldClientShopsRef->ShowTab(tab);
}

void MarketShopMenu::ShowSpecificServerShopByType(std::string_view type) {
    ShowMarket(MarketManager::instance()->FindByType(type));
}

void MarketShopMenu::ShowSpecificServerShopById(std::string_view id) {
    ShowMarket(ActiveMarkets().ValueOr(id));
}

bool MarketShopMenu::SpecificServerShopHasContent(std::string_view type) {
    return MarketManager::instance()->FindByType(type) != nullptr;
}

void MarketShopMenu::ShowMarket(const Market& market) {
    if (!market || !IsContentActive()) return;
    serverShop->ShowContent(market);
    ResetButtonSelection(market->Id);
}

void MarketShopMenu::OnServerShopButtonPressed(const Market& market) {
    if (market->TimeLeftToExpire() <= TimeSpan()) return ShowSessionExpiredPopup();
    ShowMarket(market);
    NotificationDiscovered(market->Id);
}

List<MarketShopMenu::Market> MarketShopMenu::ListedMarkets() const {
    List<Market> markets;
    for (const auto& [id, market] : ActiveMarkets()) {
        if (market->IsOffered()) markets.push_back(market);
    }
    markets.Sort([](const Market& a, const Market& b) { return a->uiPriority < b->uiPriority; });
    const int buttons = marketShopButtonList.count() - static_cast<int>(EnumValues<ClientShopTab>().size());
    markets.resize(std::clamp(buttons, 0, markets.count()));
    return markets;
}

void MarketShopMenu::UpdateServerShopData() {
    ClearServerShopData();
    oldClientShopsRef->UpdateClientShopData();
    for (const Market& market : ListedMarkets()) {
        AddTab(market->Id, market->Header(), market->Icon,
               {this, [this, market] { OnServerShopButtonPressed(market); }});
    }
}

void MarketShopMenu::ClearServerShopData() {
    for (const Ref<MarketShopButton>& button : marketShopButtonList) {
        button->SetShop("", "", nullptr);
        button->SetButtonAction({});
    }
    notificationDictionary.clear();
}

Ref<MarketShopButton> MarketShopMenu::GetFirstAvailableButton() const {
    const int index = marketShopButtonList.FindIndex([](const auto& button) { return !button->IsShown(); });
    return index < 0 ? nullptr : marketShopButtonList[index];
}

void MarketShopMenu::AddTab(std::string_view shopId, std::string_view name, const Sprite* logo, Callback open) {
    const Ref<MarketShopButton> button = GetFirstAvailableButton();
    if (!button) return;
    button->SetShop(shopId, name, logo);
    button->SetButtonAction(std::move(open));
    notificationDictionary[shopId] = button->somethingToClaimBehaviorRef;
}

void MarketShopMenu::ResetButtonSelection(std::string_view shopId) {
    for (const Ref<MarketShopButton>& button : marketShopButtonList) button->SelectButton(button->ShopId() == shopId);
    CheckForFreeItems();
}

void MarketShopMenu::CheckForFreeItems() {
    for (const Ref<MarketShopButton>& button : marketShopButtonList) {
        const Market market = ActiveMarkets().ValueOr(button->ShopId());
        if (!market) continue;
        market->HasFreeItem() ? button->SetGoldenButton() : button->SelectButton(button->IsSelected());
    }
}

void MarketShopMenu::NotificationDiscovered(std::string_view id) {
    MarketInfo* market = SavedMarkets().Find(id);
    if (!market) return;
    market->hasBeenDiscovered = true;
    GameStateManager::Instance()->RequestSave(false);
    ShowNotificationBubbles();
}

void MarketShopMenu::ShowNotificationBubbles() {
    const bool showsNews = MissionManager::instance()->IsMissionFinished(MissionId::Burlington);
    for (const auto& [id, badge] : notificationDictionary) {
        badge->ShowSomethingToClaimExlamaitionFormat(showsNews && !SavedMarkets().ValueOr(id).hasBeenDiscovered);
    }
    MapManager::instance()->RefreshShopButton();
}

void MarketShopMenu::RequestShopUpdate(ContentKeysEnum contentKey) {
    if (contentKey == ContentKeysEnum::Markets) UpdateShop();
}

void MarketShopMenu::UpdateShop() {
    if (!IsValid()) return;
    RefreshClientMarket();
    RefreshServerMarket();
    MapManager::instance()->RefreshShopButton();
}

float MarketShopMenu::GetClientMarketRemainingTime() const {
    const double seconds = MarketSales::TimeLeftInDay().totalSeconds();
    return seconds > 0 ? static_cast<float>(seconds) : 1;
}

void MarketShopMenu::RefreshClientMarket() {
    if (!ResetMoment::HasPassed(GameLoadingManager::instance()->clientMarketEndDate)) return;
    // A market that came later would keep yesterday's sold-out slots.
    if (!MarketManager::instance()->HasBuiltModels()) return;
    GlobalCallbacks::OnDailyServerReset.NotifyAction();
    ShowSessionExpiredPopup();
    ResetFreeCurrencyItems();
    ResetClientMarkets();
    oldClientShopsRef->cinemaShopRef->ResetCinema();
    GameStateManager::Instance()->RequestSave(false);
}

void MarketShopMenu::ResetFreeCurrencyItems() {
    for (const auto& [id, market] : ActiveMarkets()) {
        for (const auto& slot : market->slotModels) {
            if (slot->IsFree() || slot->IsAd()) slot->ResetPurchaseCount();
        }
    }
}

void MarketShopMenu::ResetClientMarkets() {
    const DateTime end = TimerUtility::NextRefreshDate();
    for (const std::string& id : ClientMarketData::Get().ClientMarkets) SavedMarkets()[id] = {.marketEndDate = end};
    GameLoadingManager::instance()->clientMarketEndDate = end;
}

void MarketShopMenu::RefreshServerMarket() {
    if (ActiveMarkets().empty()) return;
    // A market without a tab has no entry, since its "!" could only stay.
    List<Market> markets = ListedMarkets();
    markets.RemoveIf([](const Market& market) { return IsOfLockedRaids(*market); });

    bool changed = false;
    for (const std::string& id : SavedMarkets().Keys()) {
        const bool isListed = std::ranges::any_of(markets, [&](const Market& market) { return market->Id == id; });
        if (IsClientMarket(id) || (isListed && !HasEnded(SavedMarkets()[id]))) continue;
        changed |= SavedMarkets().Remove(id);
    }
    for (const Market& market : markets) {
        changed |= SavedMarkets().Add(market->Id, {.marketEndDate = market->GetScheduleModelEndDate()});
    }
    if (!changed) return;
    ShowSessionExpiredPopup();
    GameStateManager::Instance()->RequestSave(false);
}

void MarketShopMenu::ShowSessionExpiredPopup() {
    if (!IsContentActive() || std::exchange(sessionExpirePopupIsActive, true)) return;
    sessionExpiredPopup = PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_tab_shop"),
                                                                     Locale::GetString("String_market_expired"),
                                                                     {this, &MarketShopMenu::LeaveExpiredSession});
}

void MarketShopMenu::LeaveExpiredSession() {
    HideContent(true);
    sessionExpiredPopup->DisableObject();
}
