#include "guilds/raids/client/RaidDatabase.h"

#include "engine/base/Strings.h"
#include "engine/codec/Records.h"
#include "online/session/OnlineManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace {

constexpr double kQuietSecondsAfterLoad = 0.1;

template <class Record>
std::optional<Record> DeserializePayload(const Realtime::Snapshot& child, ValueType shape = ValueType::Map) {
    if (child.value.type() != shape) return std::nullopt;
    try {
        return FromValue<Record>(child.value);
    } catch (const CodecError& error) {
        CrashlyticsManager::LogCustom(fmt::format("RaidDatabase: {}: {}", child.key, error.what()));
        return std::nullopt;
    }
}

Task<bool> LoadChild(std::shared_ptr<RaidDatabase> keptAlive, DatabaseRetrieval& retrieval) {
    co_return retrieval.isLoaded || co_await retrieval.Load();
}

}  // namespace

RaidDatabase::RaidDatabase(RealtimeDatabase& database, const std::string& path, std::shared_ptr<RaidDataHolder> holder)
    : raidDataHolder(std::move(holder)),
      nodeDatabase(database, path + "//" + RaidPaths::kNodes, {this, &RaidDatabase::OnNodeDataChanged}),
      playerDatabase(database, path + "//" + RaidPaths::kPlayers, {this, &RaidDatabase::OnPlayerDataChanged}),
      progressDatabase(database, path + "//" + RaidPaths::kNodeProgress, {this, &RaidDatabase::OnProgressDataChanged}),
      startNodesDatabase(database, path + "//" + RaidPaths::kStartNodes,
                         {this, &RaidDatabase::OnStartRaidNodesChanged}) {}

Task<bool> RaidDatabase::LoadDatabase() {
    const auto keptAlive = shared_from_this();
    List<Future<bool>> loads;
    for (DatabaseRetrieval* each : retrievals)
        loads.push_back(Tasks::Start(LoadChild(keptAlive, *each), OnlineManager::instance()));
    for (const Future<bool>& load : loads) co_await load;
    co_await RealSeconds(kQuietSecondsAfterLoad);
    for (int i = 0; i < retrievals.count(); ++i) retrievals[i]->isLoaded = !closed && loads[i].result();
    co_return true;
}

void RaidDatabase::CleanObject() {
    closed = true;
    for (DatabaseRetrieval* each : retrievals) each->Cleanup();
}

bool RaidDatabase::IsLoaded() const {
    return std::ranges::all_of(retrievals, &DatabaseRetrieval::isLoaded);
}

void RaidDatabase::OnNodeDataChanged(const Snapshot& child) {
    const auto node = DeserializePayload<NodeState>(child);
    if (!node) return;
    raidDataHolder->allNodesStateDict[node->index] = *node;
    Announce(nodeDatabase);
}

void RaidDatabase::OnPlayerDataChanged(const Snapshot& child) {
    if (child.value.IsNull()) {
        // They have left the team.
        raidDataHolder->playerGraphStateDict.Remove(child.key);
        return Announce(playerDatabase);
    }
    const auto state = DeserializePayload<PlayerGraphState>(child);
    if (!state) return;
    raidDataHolder->playerGraphStateDict[child.key] = *state;
    Announce(playerDatabase);
}

void RaidDatabase::OnProgressDataChanged(const Snapshot& child) {
    const auto progress = DeserializePayload<OfflineProgressDatabaseNode>(child);
    if (!progress) return;
    raidDataHolder->nodeProgressDict[Strings::TryParse<int>(child.key).value_or(0)] = *progress;
    Announce(progressDatabase);
}

void RaidDatabase::OnStartRaidNodesChanged(const Snapshot& child) {
    if (const auto indices = DeserializePayload<List<int>>(child, ValueType::Array))
        raidDataHolder->availableNodesToStartList = *indices;
}

void RaidDatabase::Announce(const DatabaseRetrieval& source) const {
    if (source.isLoaded) raidDataHolder->OnRaidDataChangedDelegate.NotifyAction();
}
