#pragma once

#include "engine/scene/Component.h"
#include "guilds/model/DonationRecords.h"

class Image;
class Label;
class LeaderboardList;
class Sprite;
struct RaidLeaderboardEntry;
struct RewardCashInterval;

// The members' board of a donation run or a raid, with a tab for the present one and a tab for all time.
class LeaderboardController : public Component {
public:
    using DonationState = std::shared_ptr<Donations::DonationStateResponse>;
    // Null counts as empty.
    using RaidBoard = const List<RaidLeaderboardEntry>*;

    // Both begin on the first tab. Each action ends in a SetupLeaderboard.
    void InitializeController(Callback populate, Callback populateAllTime);
    void InitializeController(DonationState state);
    void TabPressed(bool normalLeaderboard);
    void SetupLeaderboard(RaidBoard leaderboardInfo, int raidCash, const List<RewardCashInterval>& cashIntervals);
    void SetupLeaderboard(RaidBoard leaderboardAllTimeInfo, RaidBoard leaderboardLast7DaysInfo);
    void SetupLeaderboard(DonationState state);

    FIELDS(leaderboardList, leaderboardButton, allTimeLeaderboardButton, totalRaidPointsText, totalRaidPointsValueText,
           allTimeText, last7DaysText, pressedTabSprite, normalTabSprite)

private:
    static int64_t CalculateTotalRaidPoints(RaidBoard entries);
    static int64_t CalculateTotalDonationsPoints(const Donations::DonationStateResponse& state);
    void ShowCaptions(bool total, bool columns);
    void SetupUI();

    Ref<LeaderboardList> leaderboardList;
    Ref<Image> leaderboardButton, allTimeLeaderboardButton;
    Ref<Label> totalRaidPointsText, totalRaidPointsValueText, allTimeText, last7DaysText;
    const Sprite* pressedTabSprite = nullptr;
    const Sprite* normalTabSprite = nullptr;
    Callback populateLeaderboard, populateAllTimeLeaderboard;
    DonationState donationStateResponse;
    bool isNormalLeaderboard = false;
};
