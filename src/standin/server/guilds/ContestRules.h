#pragma once

#include "guilds/model/ContestRecords.h"
#include "standin/server/guilds/GuildBoards.h"

// The points that guilds score in contests, and the prizes. When a contest is over, each real player who scored for a
// guild, and is still in it, is sent the prizes of its rank.
class ContestRules {
public:
    ContestRules(ServerWorld& world, GuildStore& store);

    // They count in every contest of that type which is on at the time.
    void AddPoints(ContestType type, const GuildSeat& member, int64_t points, DateTime time);
    GuildBoards::Scores ScoresOf(const ScheduleInstance& run);
    // Raids are played only in guilds with a real player. This gives the others what they would have scored by then.
    void AddUnplayedRaids(GuildBoards::Scores& scores, const ScheduleInstance& run, DateTime until);

    // These two refuse when there is none.
    ScheduleInstance Run(int64_t instanceId, DateTime now) const;
    ScheduleInstance CurrentRun(DateTime now) const;
    ContestType TypeOf(const ScheduleInstance& run) const { return contests.At(run.item_id).type(); }

    // The runs that are over, and in which real players scored. Each is given out once, the earliest first.
    List<ScheduleInstance> TakeEnded(DateTime now);
    List<GuildSeat> EntrantsOf(const ScheduleInstance& run);
    void SendPrizes(const ScheduleInstance& run, const GuildBoards::Ranking& ranking);

private:
    ServerWorld& world;
    GuildStore& store;
    // By id.
    OrderedMap<std::string, GuildContestServerModel> contests;
};
