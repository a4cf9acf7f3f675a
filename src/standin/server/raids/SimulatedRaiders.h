#pragma once

#include "standin/server/raids/RaidRules.h"

// What a guild's raids do by themselves: they end, simulated members play them, and where no real player is an officer
// a simulated one starts the next. The simulated keep pace with the foremost real player, whose play so decides the
// tier.
class SimulatedRaiders {
public:
    SimulatedRaiders(ServerWorld& world, GuildStore& guilds, RaidStore& store, RaidRules& rules)
        : world(world), guilds(guilds), store(store), rules(rules) {}

    void Advance(int64_t guildId, DateTime now);

private:
    // A raid while its steps are played.
    struct Scene {
        RaidState& raid;
        const RaidLayout& layout;
        List<GuildSeat> members;
        // The real members who have joined no team.
        int expected = 0;
        // The share of its nodes up to which a team is helped.
        float allowance = 0;
    };

    bool StartIfDue(int64_t guildId, DateTime now);
    const RaidLayout* Choose(int difficulty, DateTime time) const;
    void Play(int64_t guildId, DateTime until, DateTime endsAt);
    Scene SetScene(RaidState& raid);
    void TakeSeat(Scene& scene, const GuildActor& player);
    void Act(Scene& scene, RaidState::Place place, CatchUp::Step& step);
    std::optional<int> PickNode(const Scene& scene, RaidState::Place place, RandomGenerator& random) const;

    ServerWorld& world;
    GuildStore& guilds;
    RaidStore& store;
    RaidRules& rules;
};
