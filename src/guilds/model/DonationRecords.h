#pragma once

#include "engine/time/DateTime.h"
#include "online/content/ContentPayload.h"

// The content document of donation runs, and what the game and its server say to each other about the present one.
namespace Donations {

struct DonationTask {
    FIELDS(index, item_type, tag1, tag2, value, xp_points, max_donations)

    int index = 0;
    std::string item_type, tag1, tag2;
    int value = 0, xp_points = 0, max_donations = 0;
};

struct DonationReward {
    FIELDS(index, reward_type, tag1, tag2, value, points_needed)

    int index = 0;
    std::string reward_type, tag1, tag2;
    int value = 0, points_needed = 0;
};

struct DonationsServerModel {
    FIELDS(id, rewards, tasks)

    std::string id;
    List<DonationReward> rewards;
    List<DonationTask> tasks;
};

using DonationsPayload = ContentDocument<DonationsServerModel>;

struct LeaderboardEntry {
    FIELDS(member_id, player_id, score, rank)

    std::string member_id, player_id;
    int64_t score = 0;
    int rank = 0;
};

struct TaskState {
    FIELDS(index, times_donated, next_donation_cost)

    int index = 0, times_donated = 0;
    int64_t next_donation_cost = 0;
};

struct RewardState {
    FIELDS(index, reached, claimed)

    int index = 0;
    bool reached = false, claimed = false;
};

// The task or reward with that index, or null.
template <class Indexed>
const Indexed* WithIndex(const List<Indexed>& items, int index) {
    const auto found = std::ranges::find(items, index, &Indexed::index);
    return found == items.end() ? nullptr : &*found;
}

struct DonationStateResponse : GvOnlineResultCommon {
    FIELDS(guild_donation_id, guild_donation_instance_id, earned_xp, ends_at, rewards, tasks, leaderboard,
           recent_leaderboard, all_time_leaderboard, current_predicted_score, all_time_predicted_score)

    std::string guild_donation_id;
    int guild_donation_instance_id = 0;
    int earned_xp = 0;
    DateTime ends_at;
    List<RewardState> rewards;
    List<TaskState> tasks;
    // An empty board says that nobody has donated yet; an absent one says nothing.
    std::optional<List<LeaderboardEntry>> leaderboard;
    List<LeaderboardEntry> recent_leaderboard, all_time_leaderboard;
    // The player's own scores as the client believes them to be.
    int64_t current_predicted_score = 0, all_time_predicted_score = 0;
};

using GetDonationStateRequest = GvOnlineRequestCommon;

struct ClaimRewardRequest : GvOnlineRequestCommon {
    FIELDS(instance_id, reward_index)

    int instance_id = 0, reward_index = 0;
};

struct DonateRequest : GvOnlineRequestCommon {
    FIELDS(instance_id, task_index, donation_amount)

    int instance_id = 0, task_index = 0;
    int64_t donation_amount = 0;
};

}  // namespace Donations
