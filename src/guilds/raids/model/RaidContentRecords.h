#pragma once

#include "online/content/ContentPayload.h"

ENUM(RaidDifficulty, Easy, Regular, Menacing, Tough, Hard, Horror);

namespace Raids {
ENUM(NodeType, None = 0, Barrier = 5, Mission = 10, Reward = 15);
}

// A range of ranks, and the percent of the raid's cash that each of them gets.
struct RewardCashInterval {
    int CashOf(int raidCash) const;
    // 0 for a rank that no interval covers.
    static int CashForRank(const List<RewardCashInterval>& intervals, int raidCash, int rank);

    FIELDS(start, end, percentage)

    int start = 0;
    int end = 0;
    float percentage = 0;
};

struct RaidGridNode {
    FIELDS(index, node_type, mission_id, barrier_id, reward_type, reward_tag1, reward_tag2, reward_tag3, reward_tag4,
           value, start_node, squad_node, length)

    int index = 0;
    // A Raids::NodeType, by its exact name or its number.
    std::string node_type;
    std::string mission_id, barrier_id;
    std::string reward_type, reward_tag1, reward_tag2, reward_tag3, reward_tag4;
    int value = 0;
    // These are read by the server alone. The length is a mission's stages, or a supply run's minutes.
    bool start_node = false, squad_node = false;
    int length = 0;
};

struct RaidGridEdge {
    FIELDS(from, to)

    int from = 0, to = 0;
};

// A raid's definition.
struct RaidGrid {
    FIELDS(id, base_length, battlegroups_count, players_per_battlegroup, recommended_power, reward_template_id,
           reward_cash, reward_cash_intervals, duration_hours, name, name_ru, difficulty, hero_cooldown_hours, edges,
           nodes)

    std::string id;
    // The columns of a row of the graph.
    int base_length = 0;
    int battlegroups_count = 0, players_per_battlegroup = 0;
    int recommended_power = 0;
    std::string reward_template_id;
    int reward_cash = 0;
    List<RewardCashInterval> reward_cash_intervals;
    int duration_hours = 0;
    // The second is for the server's letters alone.
    std::string name, name_ru;
    int difficulty = 0;
    int hero_cooldown_hours = 0;
    List<RaidGridEdge> edges;
    List<RaidGridNode> nodes;
};

struct RaidReward {
    FIELDS(index, tier, completion, reward_type, reward_tag1, value)

    int index = 0, tier = 0;
    // The share of the raid, from 0 to 1, that reaches the tier.
    float completion = 0;
    std::string reward_type, reward_tag1;
    int64_t value = 0;
};

// A reward template.
struct RaidRewards {
    FIELDS(id, rewards)

    std::string id;
    List<RaidReward> rewards;
};

using RaidPayload = ContentDocument<RaidGrid>;
using RaidRewardsPayload = ContentDocument<RaidRewards>;
