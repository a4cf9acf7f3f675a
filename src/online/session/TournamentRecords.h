/*
 * Plain records for finding, joining and scoring in a tournament. Rules and rewards come as lists
 * whose entries carry a tier, and a join names a tier too. Joining yields a bucket token, which
 * the later score and standings requests send back. Numbers start at zero, so a zero can also mean
 * that nothing was filled in.
 */
#pragma once

#include "online/session/PlayerRecords.h"

// The weekly tournament as the server describes it. A bucket token names the player's leaderboard.
namespace GvOnline {

struct TournamentRule {
    FIELDS(hero_tag, hero_mult, weapon_tag, weapon_mult, kill_type, kill_mult, debuff_type)

    std::string hero_tag, weapon_tag, kill_type, debuff_type;
    int hero_mult = 0, weapon_mult = 0, kill_mult = 0;
};

struct TournamentRuleContainer {
    FIELDS(tier, rule)

    int tier = 0;
    TournamentRule rule;
};

struct TournamentReward {
    FIELDS(rank_start, rank_end, prize_type, type, tag, value)

    int rank_start = 0, rank_end = 0;
    std::string prize_type, type, tag;
    int value = 0;
};

struct TournamentRewardsContainer {
    FIELDS(tier, rewards)

    int tier = 0;
    List<TournamentReward> rewards;
};

struct Tournament : GvOnlineResultCommon {
    FIELDS(id, state, start_time, end_time, rules, rewards)

    int id = 0;
    std::string state;
    DateTime start_time, end_time;
    List<TournamentRuleContainer> rules;
    List<TournamentRewardsContainer> rewards;
};

struct LeaderboardScore {
    FIELDS(score, player_id, avatar, nickname, rank)

    int64_t score = 0;
    std::string player_id, avatar, nickname;
    int rank = 0;
};

// Carries the player's standing along with the choice, so Measure has to run on it before it is
// sent; otherwise the counts and powers stay zero and the versions empty.
struct JoinTournamentRequest : PlayerStanding {
    DERIVED_FIELDS(PlayerStanding, tournament_id, tier)

    int tournament_id = 0, tier = 0;
};

struct JoinTournamentResult : GvOnlineResultCommon {
    FIELDS(bucket_token, leaderboard)

    std::string bucket_token;
    List<LeaderboardScore> leaderboard;
};

// The tournament can be absent, so test it before reading its rules or rewards. A tier of 0 proves
// nothing, as it is also the default.
struct GetLastJoinedTournamentResult : JoinTournamentResult {
    DERIVED_FIELDS(JoinTournamentResult, tournament, tier)

    std::optional<Tournament> tournament;
    int tier = 0;
};

struct GetTournamentStandingsRequest : GvOnlineRequestCommon {
    FIELDS(bucket_token)

    std::string bucket_token;
};

struct GetTournamentStandingsResult : GvOnlineResultCommon {
    FIELDS(state, leaderboard)

    std::string state;
    List<LeaderboardScore> leaderboard;
};

struct PostTournamentScoreRequest : GvOnlineRequestCommon {
    FIELDS(bucket_token, score)

    std::string bucket_token;
    int64_t score = 0;
};

using PostTournamentScoreResult = JoinTournamentResult;

}  // namespace GvOnline
