/*
 * Runs the markets that are drawn on the device and renewed after a number of days. Showing one
 * redraws it if its date has passed, fills slots that are still empty and then lays out the cards;
 * a purchase goes through the same path again to update them. Slots and dates live in
 * GameLoadingManager, so they outlast the screen. PityShop and TobShop reuse the flow with their
 * own slots, date key, period and second currency.
 */
#include "shop/markets/screens/MarketShopOld.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "online/session/OnlineManager.h"
#include "shop/markets/MarketSales.h"
#include "shop/markets/screens/DrawnCards.h"
#include "shop/markets/screens/ShopMenuController.h"
#include "shop/purchases/IAPManager.h"
#include "shop/screens/MarketShopItem.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(MarketShopOld)
REGISTER_ACTIONS(MarketShopOld, RefreshMarketOnDemand)
REGISTER_COMPONENT(PityShop)
REGISTER_COMPONENT(TobShop)

void MarketShopOld::OnEnable() {
    refreshCost = GameVars::marketRefreshCost;
    StartRoutine(RefreshTimer());
}

MarketSlots& MarketShopOld::marketDic() const {
    return GameLoadingManager::instance()->marketRewards();
}

std::string_view MarketShopOld::secondCurrency() const {
    return ItemIds::kToken;
}

DateTime& MarketShopOld::RefreshDate() const {
    // Returned by reference, so the assignment in ResetMarket writes into the shared timers.
    return GameLoadingManager::instance()->marketTimers[marketTime()];
}

void MarketShopOld::ShowContent() {
    gameObject().SetActive(true);
    UpdateCounters();
    // The order matters: a due redraw comes first, then the filling of empty slots, and the cards
    // last, because they show whatever is drawn at that moment.
    RefreshMarket();
    ResetBroken();
    ShowDrawnItems(marketDic(), marketShopItemList, GameVars::marketShopHasAds.Value() ? adSlotIndex : -1,
                   {this, &MarketShopOld::BuyItem});
}

void MarketShopOld::UpdateCounters() {
    sugarloafs->UpdateCurrency(ItemIds::kSugarloaf);
    toknes->UpdateCurrency(secondCurrency());
}

void MarketShopOld::BuyItem(const MarketItem& item) {
    if (!item.CanBeBought()) return MarketSales::ShowInsufficientCurrencyPopup();
    // A free item also needs a valid current time, while a paid one can be bought without it.
    if (item.IsFree() && !OnlineManager::instance()->IsCurrentTimeValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    item.Sell();
    ShowContent();
    ShopMenuController::instance()->RefreshSomethingToClaim();
}

int MarketShopOld::FreeItemsToClaim() const {
    // Slots with nothing drawn yet are passed over, as are free items that can no longer be
    // bought.
    return static_cast<int>(std::ranges::count_if(marketDic(), [](const auto& slot) {
        const std::shared_ptr<MarketItem> item = slot.second->GetSaved();
        return item && item->IsFree() && item->CanBeBought();
    }));
}

void MarketShopOld::RefreshMarket() {
    // The flag is set only when a redraw took place. PityShop and TobShop override this method and
    // do not set it.
    if (ResetMarketIfDue()) GameLoadingManager::instance()->SetFlag(GeneralFlags::eResetMarket_upd4);
}

bool MarketShopOld::ResetMarketIfDue() {
    const bool due = IAPManager::CanRefreshMarket(RefreshDate());
    if (due) ResetMarket();
    return due;
}

void MarketShopOld::ResetMarket() {
    ResetMarketItemsInternal();
    const DateTime today = TimerUtility::DailyRefresh();
    // The old date is read here before the next line overwrites it. With a period of 7, a date
    // before today's mark gives the mark plus 6 days, and otherwise the mark plus 7. With a period
    // of 1 that is plus 0 or plus 1.
    const int days = RefreshDate() < today ? GetRefreshTimeDays() - 1 : GetRefreshTimeDays();
    RefreshDate() = today + TimeSpan::FromDays(days);
}

void MarketShopOld::ResetMarketItemsInternal() {
    for (const auto& [id, slot] : marketDic()) slot->RefreshMarketItem();
}

void MarketShopOld::RefreshMarketOnDemand() {
    InventoryManager& wallet = *InventoryManager::instance();
    if (!wallet.CanPayCurrency(ItemIds::kSugarloaf, refreshCost)) return MarketSales::ShowInsufficientCurrencyPopup();
    wallet.PayCurrency(ItemIds::kSugarloaf, refreshCost);
    // The refresh date is left alone, so a paid redraw does not put off the scheduled one.
    ResetMarketItemsInternal();
    ShowContent();
    ShopMenuController::instance()->RefreshSomethingToClaim();
}

Routine MarketShopOld::RefreshTimer() {
    // Without a label the loop does not start, so nothing here redraws an expired market while it
    // stays open.
    if (!newOfferIn) co_return;
    newOfferIn->SetText("");
    co_await EndOfFrame();
    while (true) {
        // ShowContent moves the refresh date on, so the text set next already counts down to the
        // new one.
        if (IAPManager::CanRefreshMarket(RefreshDate())) ShowContent();
        newOfferIn->SetText(Locale::GetString("String_new_offer_in") + ": <color=yellow>" +
                            TimerUtility::FormatTimeInterval(RefreshDate() - TimerUtility::CurrentTime()));
        co_await Seconds(1);
    }
}

MarketSlots& PityShop::marketDic() const {
    return GameLoadingManager::instance()->pityMarketRewards();
}

std::string_view PityShop::secondCurrency() const {
    return ItemIds::kDogTag;
}

MarketSlots& TobShop::marketDic() const {
    return GameLoadingManager::instance()->peaceMarketRewards();
}
