#pragma once

#include "engine/scene/Component.h"
#include "guilds/model/DonationRecords.h"

class Image;
class Label;
struct RaidLeaderboardEntry;
struct RewardCashInterval;

ENUM(LeaderboardType, RaidContribution, RaidAllTimeContribution, DonationsContribution, DonationsAllTimeContribution);

// What the rows of the members' boards share: a rank and a member, in gold for the player.
class MemberBoardRow : public Component {
public:
    FIELDS(rankText, playerAvatar, playerNameText, playerBg, dividerBg)

protected:
    // Hides the row of someone who has left the guild.
    void ShowMember(std::string_view playerId, int rank, std::initializer_list<Label*> pointLabels);

private:
    Ref<Label> rankText, playerNameText;
    Ref<Image> playerAvatar;
    Ref<GameObject> playerBg, dividerBg;
};

class GuildLeaderboardDonationElement : public MemberBoardRow {
public:
    void SetupElement(const Donations::LeaderboardEntry& info, int rank);

    DERIVED_FIELDS(MemberBoardRow, pointsValueText)

private:
    Ref<Label> pointsValueText;
};

class AllTimeBoardRow : public MemberBoardRow {
public:
    DERIVED_FIELDS(MemberBoardRow, allTimePointsValueText, last7DaysPointsValueText)

protected:
    void ShowScores(std::string_view playerId, int rank, int64_t allTimeScore, int64_t last7DaysScore);

private:
    Ref<Label> allTimePointsValueText, last7DaysPointsValueText;
};

class GuildLeaderboardAllTimeDonationElement : public AllTimeBoardRow {
public:
    void SetupElement(const Donations::LeaderboardEntry& info, int64_t last7DaysScore, int rank) {
        ShowScores(info.player_id, rank, info.score, last7DaysScore);
    }
};

// The rows of a members' board, with a holder for each of its two tabs.
class LeaderboardList : public Component {
public:
    struct LeaderboardObject {
        FIELDS(leaderboardType, leaderboardItem)

        LeaderboardType leaderboardType = LeaderboardType::RaidContribution;
        Ref<GameObject> leaderboardItem;
    };

    // Null counts as empty.
    using RaidBoard = const List<RaidLeaderboardEntry>*;

    void SetupLeaderboard(RaidBoard leaderboardInfo, int raidCash, const List<RewardCashInterval>& cashIntervals);
    void SetupLeaderboard(RaidBoard allTime, RaidBoard last7Days);
    // Ranks by score, whatever ranks the server gave.
    void SetupLeaderboard(const Donations::DonationStateResponse& state, bool isNormalLeaderboard);

    FIELDS(leaderboardListHolder, allTimeLeaderboardListHolder, leaderboardList, waitingText)

private:
    void Clear();
    void ShowRun(const Donations::DonationStateResponse& state);
    void ShowAllTime(const Donations::DonationStateResponse& state);
    const GameObject& RowTemplate(LeaderboardType type) const;

    Ref<GameObject> leaderboardListHolder, allTimeLeaderboardListHolder;
    List<LeaderboardObject> leaderboardList;
    Ref<GameObject> waitingText;
};
