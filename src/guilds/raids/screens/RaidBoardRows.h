#pragma once

#include "guilds/screens/boards/LeaderboardList.h"

class RaidRewardItem;

// A member's points in the present raid, and the cash that their rank would get.
class LeaderboardElement : public MemberBoardRow {
public:
    void SetupElement(const RaidLeaderboardEntry& info, int cash);

    DERIVED_FIELDS(MemberBoardRow, pointsValueText, raidRewardItem)

private:
    Ref<Label> pointsValueText;
    Ref<RaidRewardItem> raidRewardItem;
};

class AllTimeLeaderboardElement : public AllTimeBoardRow {
public:
    void SetupElement(const RaidLeaderboardEntry& info, int64_t last7DaysScore);
};

// A range of ranks, and the cash that each of them gets.
class RankBonusItem : public Component {
public:
    void SetupItem(int lowLimit, int highLimit, int rewardValue);

    FIELDS(rankText, raidRewardItem)

private:
    Ref<Label> rankText;
    Ref<RaidRewardItem> raidRewardItem;
};
