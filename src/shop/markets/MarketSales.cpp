/*
 * Gives the shops their common steps: granting a ware, refusing a purchase for lack of currency,
 * and measuring the time to the daily reset.
 */
#include "shop/markets/MarketSales.h"

#include "core/locale/Locale.h"
#include "liveops/offers/ResetMoment.h"
#include "rewards/grant/RewardsManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/PopupReferences.h"

namespace MarketSales {

std::shared_ptr<Reward> HandOver(const Reward& ware) {
    const auto reward = std::make_shared<Reward>(ware);
    // The copy takes over the ware's flag, so it is cleared to let the same ware be granted again.
    reward->rewardClaimed = false;
    PopupReferences& popups = *PopupReferences::instance();
    if (!RewardsManager::instance()->CollectReward(*reward, true, SummonType::Feature_Hero)) {
        popups.ShowInfoPopup(Locale::GetString("String_tab_shop"), Locale::GetString("String_market_unavailable"));
        return nullptr;
    }
    popups.ShowRewardsPopup(reward);
    return reward;
}

void ShowInsufficientCurrencyPopup() {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_insufficient_currency_title"),
                                               Locale::GetString("String_insufficient_currency_descr"));
}

TimeSpan TimeLeftInDay() {
    const DateTime end = GameLoadingManager::instance()->clientMarketEndDate;
    // A date that has passed gives a zero span, where the subtraction would give a negative one.
    return ResetMoment::HasPassed(end) ? TimeSpan() : end - TimerUtility::CurrentTime();
}

}  // namespace MarketSales
