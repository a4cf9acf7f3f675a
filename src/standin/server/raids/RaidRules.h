#pragma once

#include "online/realtime/ChatMessage.h"
#include "standin/server/raids/RaidStore.h"

class GuildService;

inline ApiRefusal RaidRefusal(RaidError error) {
    return {400, static_cast<int>(error), EnumName(error)};
}

// What may be done in a raid, the same for real and simulated players. These change the state that they are given,
// which the caller saves; what is not allowed is refused.
class RaidRules {
public:
    using Place = RaidState::Place;

    // The share of a raid that opens the next difficulty.
    static constexpr float kCompletionThatUnlocks = 0.5f;

    RaidRules(ServerWorld& world, GuildService& guilds, RaidStore& store)
        : world(world), guilds(guilds), store(store) {}

    RaidState Start(const GuildActor& officer, const std::string& gridId);
    // It pays nothing.
    void Abandon(RaidState& raid, const GuildActor& officer);
    // At the raid's own end. Those who scored, and are still in the guild, are sent their prizes.
    void End(RaidState& raid);

    void Join(RaidState& raid, const GuildActor& player, std::string_view teamId);
    // For a player who has left the guild. Leaving wakes their resting heroes, so they join no raid until those would
    // have woken by themselves.
    void GiveUpSeat(RaidState& raid, const GuildActor& leaver);
    void StartNode(RaidState& raid, Place place, int index, const NodeOfflineProgress& progress, DateTime now);
    static void Report(Place place, const NodeOfflineProgress& progress, DateTime now);
    // Sent again, it gets the same answer and scores nothing.
    PlayerGraphStateWithDetails Complete(RaidState& raid, Place place, int progress, DateTime now);
    // Outside a node it does nothing.
    static void Bail(Place place);

private:
    GuildSeat RequireOfficer(const GuildActor& actor);
    void Announce(const RaidState& raid, GvOnline::ChatMessage::Type type, const GuildActor& initiator);
    void UnlockNextDifficulty(const RaidState& raid, DateTime now);

    ServerWorld& world;
    GuildService& guilds;
    RaidStore& store;
};
