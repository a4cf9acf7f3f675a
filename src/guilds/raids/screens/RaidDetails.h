#pragma once

#include "guilds/raids/screens/RaidScreen.h"

class Label;
class LeaderboardController;
class LeaderboardEvent;
class RaidHeader;

// The hub's raid: its teams, its boards, and its start or what stands in the way of that.
class RaidDetails : public RaidScreen<RaidDetails> {
public:
    void ShowContent() override;
    void HideContentOpenAnother() { SwitchTo(GuildsRaidsInterface::RaidsMenu); }
    void PerformBackButtonActions() override { HideContentOpenAnother(); }
    void SeeAllRewards() { Hub().ShowRewardsRaidPopup(*Hub().RaidModel_()); }
    void StartRaid() { Hub().ShowStartRaidPopup(); }

    DERIVED_FIELDS(RaidScreen, raidHeader, teamsHolder, teamItem, leaderboardController, allRewardsButton,
                   startRaidButton, allRewardsLeaderboardButton, messageText, leaderboardEvent)

private:
    void PopulateRooms();
    void ShowActions();
    void ShowRaidGraph(std::shared_ptr<RaidRoom> raidRoom);
    Task<> PopulateLeaderboard();
    Task<> PopulateAllTimeLeaderboard();

    Ref<RaidHeader> raidHeader;
    Ref<GameObject> teamsHolder, teamItem;
    Ref<LeaderboardController> leaderboardController;
    Ref<GameObject> allRewardsButton, startRaidButton, allRewardsLeaderboardButton;
    // Its parent is the message box.
    Ref<Label> messageText;
    Ref<LeaderboardEvent> leaderboardEvent;
};
