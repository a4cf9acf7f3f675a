#pragma once

#include "core/events/CallbackGenerics.h"
#include "guilds/raids/model/RaidRecords.h"
#include "online/realtime/DatabaseRetrieval.h"

// The live state of one battlegroup. It outlasts the listeners that fill it, and loses only players who leave.
struct RaidDataHolder {
    OrderedMap<int, NodeState> allNodesStateDict;
    List<int> availableNodesToStartList;
    OrderedMap<std::string, PlayerGraphState> playerGraphStateDict;
    OrderedMap<int, OfflineProgressDatabaseNode> nodeProgressDict;
    // Not for the first load, nor for the start nodes.
    EmptyVoidDelegate OnRaidDataChangedDelegate;
};

// The listeners on the four children of a battlegroup's room. Values that are no such record are passed over.
class RaidDatabase : public RealtimeRoom, public std::enable_shared_from_this<RaidDatabase> {
public:
    RaidDatabase(RealtimeDatabase& database, const std::string& path, std::shared_ptr<RaidDataHolder> raidDataHolder);

    // Loads the children that are not loaded yet. One that cannot be read does not fail the others.
    Task<bool> LoadDatabase();
    void CleanObject() override;

    bool IsLoaded() const;
    bool IsClosed() const { return closed; }

private:
    using Snapshot = Realtime::Snapshot;

    void OnNodeDataChanged(const Snapshot& child);
    void OnPlayerDataChanged(const Snapshot& child);
    void OnProgressDataChanged(const Snapshot& child);
    void OnStartRaidNodesChanged(const Snapshot& child);
    void Announce(const DatabaseRetrieval& source) const;

    std::shared_ptr<RaidDataHolder> raidDataHolder;
    DatabaseRetrieval nodeDatabase, playerDatabase, progressDatabase, startNodesDatabase;
    const List<DatabaseRetrieval*> retrievals{&nodeDatabase, &playerDatabase, &progressDatabase, &startNodesDatabase};
    bool closed = false;
};
