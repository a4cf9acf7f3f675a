/*
 * Opens the reward popups and the prompts for the premium pass, a rating and tracking. The reward
 * popups are opened first and then given their rewards together with the gameplay tooltip manager.
 * They differ mainly in the template used, and a list holding just the preregistration reward is
 * sent on to its own popup.
 */
#include "rewards/popups/RewardsPopup.h"
#include "shop/purchases/IAPManager.h"
#include "shop/purchases/screens/GetPremiumPassPopup.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/prompts/BigPopup_RateUs.h"
#include "telemetry/prompts/BigPopup_Tracking.h"
#include "ui/popups/PopupReferences.h"
#include "ui/tooltips/TooltipManager.h"

void PopupReferences::ShowRewardsPopup(const RewardList& rewards, Callback dismissAction) {
    // The count is tested first, so front() is not touched on an empty list. A list of two that
    // includes the preregistration weapon still gets the ordinary popup.
    if (rewards.count() == 1 && rewards.front()->GetPrimaryTag() == IAPManager::preregistrationWeaponId) {
        return ShowPreregistrationRewardPopup(std::move(dismissAction));
    }
    Open<RewardsPopup>(rewardsPopupRef, std::move(dismissAction))
        ->SetRewardList(rewards, TooltipManager::gameplayInstance());
}

// A single reward is not tested for the preregistration tag, unlike a list of one.
void PopupReferences::ShowRewardsPopup(const std::shared_ptr<Reward>& reward, Callback dismissAction) {
    Open<RewardsPopup>(rewardsPopupRef, std::move(dismissAction))
        ->SetReward(reward, TooltipManager::gameplayInstance());
}

void PopupReferences::ShowPreregistrationRewardPopup(Callback dismissAction) {
    // The reward is fetched from IAPManager, so the list that led here is not what gets shown.
    Open<RewardsPopup>(preregisterPopupRef, std::move(dismissAction))
        ->SetRewardList({IAPManager::GetPreregistrationReward()}, TooltipManager::gameplayInstance());
}

void PopupReferences::ShowOfferwallRewardsPopup(const std::shared_ptr<Reward>& reward) {
    Open<RewardsPopup>(offerwallRewardsPopupRef)->SetReward(reward, TooltipManager::gameplayInstance());
}

void PopupReferences::ShowSimpleRewardsPopup(const RewardList& rewards) {
    Open<SimpleRewardsPopup>(simpleRewardsPopupRef)->SetRewardList(rewards, TooltipManager::gameplayInstance());
}

void PopupReferences::ShowBuyPremiumPassPopup(std::shared_ptr<Gravewild::Events::EventModel> event) {
    Open<GetPremiumPassPopup>(getPremiumPopup)->SetDescriptor(std::move(event));
}

void PopupReferences::CheckForRateUsPopup() {
    // Reading the request also lowers it: after one SetShowRateUsPopup(true) the first call opens
    // the popup and the second returns. For a player who has already rated, the test stops earlier
    // and leaves the request raised.
    if (GameLoadingManager::instance()->userHasRatedTheGameFlag || !std::exchange(showRateUsPopup, false)) return;
    Open<BigPopup_RateUs>(bigPopupRateUs);
}

void PopupReferences::ShowTrackingPopup() {
    Open<BigPopup_Tracking>(bigPopupTracking);
}
