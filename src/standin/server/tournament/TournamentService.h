#pragma once

#include "standin/server/tournament/TournamentCalendar.h"

struct ApiRequest;
struct ServerWorld;

// The weekly tournament. A player joins a league once a week and shares a board with the others who did; simulated
// rivals take the seats that are left. Prizes go to the inbox once the week is over.
class TournamentService {
public:
    explicit TournamentService(ServerWorld& world);

private:
    // A player's place in one week.
    struct Entry {
        FIELDS(player_id, week, tier, bucket, score)

        std::string player_id;
        int week = 0, tier = 0, bucket = 0;
        int64_t score = 0;
    };

    Value Current(const ApiRequest& request);
    Value Pending(const ApiRequest& request);
    Value Recent(const ApiRequest& request);
    Value Join(const ApiRequest& request);
    Value Results(const ApiRequest& request);
    Value PostScore(const ApiRequest& request);
    void SendPrizes(const ApiRequest& request);

    std::optional<Entry> FindEntry(const std::string& playerId, int week);
    // Refuses a token that is not this player's.
    Entry EntryOfToken(const ApiRequest& request);
    GvOnline::JoinTournamentResult BucketOf(const Entry& entry, DateTime now);
    List<GvOnline::LeaderboardScore> BoardOf(const Entry& entry, DateTime now);

    ServerWorld& world;
    const TournamentCalendar calendar;
};
