/*
 * Shows a seasonal market from a table of slots handed in by the caller, and sells from it. The
 * table is kept, so that each purchase can lay out the cards again. A separate component on the
 * same object counts down to the shop's end date once a second while it is enabled.
 */
#include "shop/markets/screens/SpecialShopBase.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/ScrollView.h"
#include "shop/markets/MarketSales.h"
#include "shop/markets/screens/DrawnCards.h"
#include "shop/markets/screens/ShopMenuController.h"
#include "shop/screens/MarketShopItem.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "ui/currency/CurrencyHolder.h"

REGISTER_COMPONENT(SpecialShopBase)
REGISTER_COMPONENT(HalloweenShop)
REGISTER_COMPONENT(ChristmasShop)
REGISTER_COMPONENT(ValentinesShop)
REGISTER_COMPONENT(SpecialMarketSubtitleBehavior)

void SpecialShopBase::ShowContent(std::string currencyName1, std::string currencyName2, MarketSlots slotTable) {
    // The table is the shop's own, but its holders are shared pointers, so draws and purchases
    // reach the caller's slots too.
    rewards = std::move(slotTable);
    gameObject().SetActive(true);
    currency1->UpdateCurrency(currencyName1);
    currency2->UpdateCurrency(currencyName2);
    ShowTable();
}

void SpecialShopBase::ShowTable() {
    scrollRect->SetVerticalPosition(1);
    DrawEmptySlots(rewards);
    ShowDrawnItems(rewards, marketShopItemList, GameVars::birdShopHasAds.Value() ? adSlotIndex : -1,
                   {this, &SpecialShopBase::BuyItem});
}

void SpecialShopBase::BuyItem(const MarketItem& item) {
    if (!item.CanBeBought()) return MarketSales::ShowInsufficientCurrencyPopup();
    item.Sell();
    ShowTable();
    ShopMenuController::instance()->RefreshSomethingToClaim();
    // Requested after the sale, so that the save can include it.
    GameStateManager::Instance()->RequestSave();
}

Routine SpecialMarketSubtitleBehavior::RefreshText() {
    const Ref<SpecialShopBase> shop = GetComponent<SpecialShopBase>();
    // The end date is read afresh on each pass, so a change made during the countdown is followed.
    // If it has already passed, the loop is skipped and the text is cleared.
    while (TimerUtility::CurrentTime() < shop->endDate) {
        const int64_t remaining = TimerUtility::GetRoundedTotalSeconds(shop->endDate - TimerUtility::CurrentTime());
        subtitleTextRef->SetText(Locale::GetString("String_Ends_in") + " <color=yellow>" +
                                 TimerUtility::FormatSeconds(remaining));
        co_await Seconds(1);
    }
    subtitleTextRef->SetText("");
}

void SpecialMarketSubtitleBehavior::StopTextRefresh() {
    // Stopped before the text is cleared, so that the countdown cannot write to it again.
    StopAllRoutines();
    if (subtitleTextRef) subtitleTextRef->SetText("");
}
