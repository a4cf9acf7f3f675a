/*
 * Overrides the server's schedule and two content tables by their asset paths, so it has to run
 * before that server starts. The ids Run and Cup join each scheduled event to its content.
 */
#pragma once

#include "engine/base/Assets.h"

// Gives the next server a donation run and a contest for each day, from midnight. Tokens cost 20, then 40, for 10
// experience each; 10 experience earns 7 sugarloaves.
inline void ProvideGuildContent() {
    Assets::Provide("server/schedule.json", R"([
        {"item_id": "Run", "type": "GuildDonation", "everyHours": 24, "hours": 24},
        {"item_id": "Cup", "type": "GuildContest", "everyHours": 24, "hours": 24}])");
    // Two donations bring 20 points, enough for the first reward at 10 and far from the second at
    // 9000.
    Assets::Provide("server/content/guild_donations.json", R"({"data": [{"id": "Run",
        "tasks": [{"index": 1, "tag1": "Item_001_Token", "value": 20, "xp_points": 10, "max_donations": 2}],
        "rewards": [
            {"index": 1, "reward_type": "Sugarlof", "tag1": "Item_004_Sugarlof", "value": 7, "points_needed": 10},
            {"index": 2, "reward_type": "Token", "tag1": "Item_001_Token", "value": 9, "points_needed": 9000}]}]})");
    // The rows are out of order and tier 3 has two of them: rank 1 gets 100 tokens, ranks 2 to 200
    // get 30 tokens and a key.
    Assets::Provide("server/content/guild_contests.json", R"({"data": [{"id": "Cup", "contest_type": "Donation",
        "name": {"strings": {"en_US": "Cup", "ru_RU": "Кубок"}},
        "rewards": [
            {"tier": 3, "tier_start": 2, "tier_end": 200, "reward_type": "Token", "value": 30},
            {"tier": 1, "tier_start": 1, "tier_end": 1, "reward_type": "Token", "value": 100},
            {"tier": 3, "tier_start": 2, "tier_end": 200, "reward_type": "Key", "value": 1}]}]})");
}
