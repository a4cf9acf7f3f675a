#include "liveops/offers/pigeon/screens/AdPopup.h"

#include "battle/powerups/PowerupsManager.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sound/SoundManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(AdPopup)

namespace {

bool IsUsedInBattle(const Reward& reward) {
    return reward.rewardType == RewardType::Gold || reward.rewardType == RewardType::Powerup;
}

void HandOver(std::shared_ptr<Reward> reward) {
    // The battle may have ended during the video.
    if (IsUsedInBattle(*reward) && !MissionManager::CurrentMission()) return;
    PopupReferences::instance()->ShowAdFinishedPopup(std::move(reward));
}

}  // namespace

bool AdPopup::IsQuestion() const {
    return !isEarned || IsUsedInBattle(*reward);
}

void AdPopup::SetReward(std::shared_ptr<Reward> r, bool adFinished) {
    reward = std::move(r);
    reward->rewardClaimed = false;
    isEarned = adFinished;
    if (rewardDescription) rewardDescription->SetText(RewardsManager::GetRewardDescription(*reward));
    if (rewardParent) rewardParent->GetComponentInChildren<RewardIcon>()->SetupRewardGraphics(reward);
    if (adFinished) {
        RewardsManager::instance()->CollectReward(*reward);
        return activateButton->SetActionCallback({this, &BasePopup::DisableObject});
    }

    description->SetText(Locale::GetString("String_ad_prompt", Locale::GetString(reward->GetPrimaryTag())));
    activateButton->SetButtonText(
        Locale::GetString(reward->rewardType == RewardType::Powerup ? "String_activate" : "String_get"));
    activateButton->SetActionCallback({this, &AdPopup::WatchAd});
}

void AdPopup::WatchAd() {
    AdsManager::instance()->ShowAd(
        reward.get(), kPlacement, [earned = reward] { HandOver(earned); }, false);
    DisableObject();
}

void AdPopup::PerformClose() {
    if (isEarned) {
        // A boost has been running beneath the popup, and begins anew.
        PowerupsManager::instance()->ActivatePowerupFromReward(*reward);
        SoundManager::instance()->PlaySound("breadcrumb_claim");
        AnalyticsManager::instance()->CheckTrackingPopup();
    }
    BasePopup::PerformClose();
}

void AdPopup::CleanUp() {
    activateButton->SetActionCallback(nullptr);
}
