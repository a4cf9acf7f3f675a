#pragma once

#include "guilds/raids/model/RaidContentRecords.h"
#include "guilds/raids/model/RaidRecords.h"
#include "ui/popups/BasePopup.h"

class Label;
class LeaderboardList;
class RaidProgressBarWithTrophy;
class TierPrizeItem;
struct TierData;

// Asks an officer before a raid is started for the whole guild.
class StartRaidPopup : public BasePopup {
public:
    void SetupPopup(Callback callbackFunction, std::string_view raidName);
    void Confirm();

    DERIVED_FIELDS(BasePopup, titleText)

private:
    void CleanUp() override {}

    Ref<Label> titleText;
    Callback start;
};

// Says that a node has nothing left to do. Its template holds all of it.
class RaidNodeCompletePopup : public BasePopup {
private:
    void CleanUp() override {}
};

// How a raid came out. The prizes themselves come through the inbox.
class RaidEndedPopup : public BasePopup {
public:
    // `rewardData` is null when no tier was reached, and the board when it was never read.
    void SetupPopup(std::string_view raidName, const TierData* rewardData, float raidCompletion,
                    const List<RaidLeaderboardEntry>* leaderboardInfo, int rewardCash,
                    const List<RewardCashInterval>& cashIntervals);

    DERIVED_FIELDS(BasePopup, titleText, descriptionFirstText, raidProgressBar, tierPrizeItem, leaderboardList)

private:
    void CleanUp() override {}

    Ref<Label> titleText, descriptionFirstText;
    Ref<RaidProgressBarWithTrophy> raidProgressBar;
    Ref<TierPrizeItem> tierPrizeItem;
    Ref<LeaderboardList> leaderboardList;
};
