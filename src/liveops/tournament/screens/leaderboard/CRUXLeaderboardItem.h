#pragma once

#include <variant>

#include "engine/scene/Component.h"
#include "online/session/TournamentRecords.h"

class Image;
class Label;

// The heading of a bracket of ranks, with its prizes.
struct LeaderboardReward {
    int rewardRank = 0;
};
// Stands for the rows that are left out.
struct LeaderboardDots {};
using CRUXLeaderBoardInfoElement = std::variant<GvOnline::LeaderboardScore, LeaderboardReward, LeaderboardDots>;

// A player's rank, face, name and score.
class CRUXLeaderboardPlayerItem : public Component {
public:
    void SetData(const GvOnline::LeaderboardScore& score, bool isSelf);
    // From the last leaderboard. Without such a row it hides.
    void ShowOwnRow();

    FIELDS(selectedAvatar, playerPlace, playerAvatar, playerName, scoreRef)

private:
    // The highlight of the player's own row.
    Ref<GameObject> selectedAvatar;
    Ref<Label> playerPlace, playerName, scoreRef;
    Ref<Image> playerAvatar;
};

class CRUXLeaderboardRewardsItem : public Component {
public:
    void SetData(LeaderboardReward reward);

    FIELDS(rank, rewards)

private:
    Ref<Label> rank;
    // Each child shows one prize.
    Ref<GameObject> rewards;
};

// One row of the board, which shows one of its three parts.
class CRUXLeaderboardItem : public Component {
public:
    void SetPlayerData(const GvOnline::LeaderboardScore& score, bool isSelf);
    void SetRewardData(LeaderboardReward reward);
    void SetDotsData();

    FIELDS(rewardItem, playerItem, dotsItem)

private:
    void ShowOnly(const GameObject& part);

    Ref<CRUXLeaderboardRewardsItem> rewardItem;
    Ref<CRUXLeaderboardPlayerItem> playerItem;
    Ref<GameObject> dotsItem;
};
