#include "guilds/raids/screens/RaidDetails.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "guilds/raids/client/RaidManager.h"
#include "guilds/raids/screens/RaidHeader.h"
#include "guilds/raids/screens/RaidStartRules.h"
#include "guilds/raids/screens/TeamItem.h"
#include "guilds/screens/boards/ContestEntrances.h"
#include "guilds/screens/boards/LeaderboardController.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(RaidDetails)
REGISTER_ACTIONS(RaidDetails, HideContent, HideContentOpenAnother, ShowGuild, ShowTutorial, SeeAllRewards, StartRaid)

void RaidDetails::ShowContent() {
    if (!RaidManager::instance()->IsInGuild()) return HideContent();
    RaidScreen::ShowContent();
    if (const auto raid = Hub().RaidInstance_()) raid->SetEventPopupShowed(true);
    leaderboardController->InitializeController({this, [this] { StartTask(PopulateLeaderboard()); }},
                                                {this, [this] { StartTask(PopulateAllTimeLeaderboard()); }});
    PopulateRooms();
    ShowActions();
    raidHeader->Initialize(*Hub().RaidModel_(), Hub().RaidInstance_().get());
}

void RaidDetails::PopulateRooms() {
    const RaidModel& model = *Hub().RaidModel_();
    const RaidInstance* raid = Hub().RaidInstance_().get();
    FillRewardRows<TeamItem>(*teamsHolder, *teamItem, model.battlegroupCount, [&](TeamItem& row, int i) {
        const auto room = raid && raid->RaidRoomsList().HasIndex(i) ? raid->RaidRoomsList()[i] : nullptr;
        row.gameObject().SetName(fmt::format("Room_{}", i));
        row.SetupItem(i + 1, room.get(), model.playersPerBattlegroup, model.graphModel.GetNumberOfPlayableNodes(),
                      {this, [this, room] { ShowRaidGraph(room); }});
    });
}

void RaidDetails::ShowActions() {
    const bool isRunning = Hub().RaidInstance_() != nullptr;
    const auto obstacle = isRunning ? std::nullopt : RaidStartRules::Obstacle(*Hub().RaidModel_());
    const bool canStart = !isRunning && !obstacle;
    startRaidButton->SetActive(canStart);
    allRewardsButton->SetActive(canStart);
    allRewardsLeaderboardButton->SetActive(!canStart);
    messageText->gameObject().parent()->SetActive(obstacle.has_value());
    if (obstacle) messageText->SetText(Locale::GetString(*obstacle));
    leaderboardEvent->gameObject().SetActive(isRunning);
    if (isRunning) leaderboardEvent->SetupElement();
}

void RaidDetails::ShowRaidGraph(std::shared_ptr<RaidRoom> raidRoom) {
    Hub().SetRaidRoom(std::move(raidRoom));
    SwitchTo(GuildsRaidsInterface::RaidGraphMenu);
}

Task<> RaidDetails::PopulateLeaderboard() {
    const std::shared_ptr<RaidInstance> raid = Hub().RaidInstance_();
    if (co_await Hub().GetRaidLeaderboard()) {
        leaderboardController->SetupLeaderboard(raid->LatestRetrievedLeaderboard(), raid->rewardCash(),
                                                raid->cashIntervals());
    } else {
        leaderboardController->SetupLeaderboard(nullptr, 0, {});
    }
}

Task<> RaidDetails::PopulateAllTimeLeaderboard() {
    const std::shared_ptr<RaidController> raids = RaidManager::instance()->raidController;
    Hub().ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    const RaidError outcome = co_await raids->RefreshHistoricalLeaderboardAsync();
    if (Hub().FinishWaiting(outcome)) {
        leaderboardController->SetupLeaderboard(raids->HistoricalAllTimeLeaderboard(),
                                                raids->HistoricalSevenDaysLeaderboard());
    } else {
        leaderboardController->SetupLeaderboard(nullptr, nullptr);
    }
}
