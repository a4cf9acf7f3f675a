#include "guilds/raids/screens/popups/RaidPopups.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "guilds/raids/model/RaidRewardModel.h"
#include "guilds/raids/screens/RaidHeader.h"
#include "guilds/screens/boards/LeaderboardList.h"
#include "guilds/screens/boards/PrizeRows.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(StartRaidPopup)
REGISTER_ACTIONS(StartRaidPopup, Confirm)
REGISTER_COMPONENT(RaidNodeCompletePopup)
REGISTER_COMPONENT(RaidEndedPopup)

namespace {
constexpr int kLowestTier = 3;
}

void StartRaidPopup::SetupPopup(Callback callbackFunction, std::string_view raidName) {
    titleText->SetText(raidName);
    start = std::move(callbackFunction);
}

void StartRaidPopup::Confirm() {
    DisableObject();
    SoundManager::instance()->PlaySound("raid_horn");
    start();
}

void RaidEndedPopup::SetupPopup(std::string_view raidName, const TierData* rewardData, float raidCompletion,
                                const List<RaidLeaderboardEntry>* leaderboardInfo, int rewardCash,
                                const List<RewardCashInterval>& cashIntervals) {
    titleText->SetText(fmt::format("{} {}", raidName, Locale::GetString("String_HasEnded")));
    descriptionFirstText->SetText(
        Locale::GetString("String_RaidEndPopupFirstDescription", rewardData ? rewardData->tier : kLowestTier));
    rewardData ? tierPrizeItem->SetupItem(*rewardData) : tierPrizeItem->gameObject().SetActive(false);
    raidProgressBar->UpdateBar(raidCompletion);
    leaderboardList->SetupLeaderboard(leaderboardInfo, rewardCash, cashIntervals);
    SoundManager::instance()->PlaySound("raid_over");
}
