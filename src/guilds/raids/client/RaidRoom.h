#pragma once

#include "engine/routines/AsyncLock.h"
#include "guilds/raids/client/RaidDatabase.h"

struct Guild;
namespace GvOnline {
class FirebaseApi;
}

// One battlegroup of a started raid, as the server publishes it. The game only reads.
class RaidRoom : public std::enable_shared_from_this<RaidRoom> {
public:
    RaidRoom(std::string raidId, std::string battlegroupId)
        : raidId(std::move(raidId)), battlegroupId(std::move(battlegroupId)) {}

    const OrderedMap<std::string, PlayerGraphState>& playerStates() const { return dataHolder->playerGraphStateDict; }
    const OrderedMap<int, NodeState>& nodeStates() const { return dataHolder->allNodesStateDict; }
    const OrderedMap<int, OfflineProgressDatabaseNode>& progressStates() const { return dataHolder->nodeProgressDict; }
    const List<int>& availableNodesToStart() const { return dataHolder->availableNodesToStartList; }
    EmptyVoidDelegate& OnRaidDataChangedDelegate() const { return dataHolder->OnRaidDataChangedDelegate; }

    bool HasPlayer(std::string_view playerId) const { return playerStates().Contains(playerId); }
    // Null for a stranger.
    const PlayerGraphState* GetGraphState(std::string_view playerId) const { return playerStates().Find(playerId); }
    void ChangePlayerGraphState(std::string_view playerId, const PlayerGraphState& playerGraphState);
    int CompletedNodeCount() const;

    // False when the room is open already; whatever of it could not be read is then tried again.
    Task<bool> JoinRaidDatabaseAsync(GvOnline::FirebaseApi* hosted, std::shared_ptr<Guild> guild);
    // The room keeps what it knows.
    Task<> LeaveRaidDatabase(GvOnline::FirebaseApi* hosted);
    bool IsLive() const { return raidDatabase && raidDatabase->IsLoaded(); }

    const std::string raidId, battlegroupId;

private:
    std::string guildId;
    std::shared_ptr<RaidDatabase> raidDatabase;
    AsyncLock raidRoomSemaphore;
    const std::shared_ptr<RaidDataHolder> dataHolder = std::make_shared<RaidDataHolder>();
};
