#include "guilds/raids/client/RaidRoom.h"

#include "guilds/model/GuildRecords.h"
#include "online/hosted/FirebaseApi.h"

void RaidRoom::ChangePlayerGraphState(std::string_view playerId, const PlayerGraphState& playerGraphState) {
    dataHolder->playerGraphStateDict[playerId] = playerGraphState;
    OnRaidDataChangedDelegate().NotifyAction();
}

int RaidRoom::CompletedNodeCount() const {
    return static_cast<int>(std::ranges::count_if(nodeStates(), [](const auto& entry) {
        const NodeState& node = entry.second;
        return node.node_type != NodeState::TypeEnum::Undefined && node.state == NodeState::StateEnum::Completed;
    }));
}

Task<bool> RaidRoom::JoinRaidDatabaseAsync(GvOnline::FirebaseApi* hosted, std::shared_ptr<Guild> guild) {
    if (!hosted || !guild || guild->info.id.empty()) co_return false;
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidRoomSemaphore.Acquire();
    // A sign-in closes the databases behind the rooms' backs.
    if (raidDatabase && !raidDatabase->IsClosed()) {
        if (!IsLive()) co_await raidDatabase->LoadDatabase();
        co_return false;
    }
    guildId = guild->info.id;
    raidDatabase = co_await hosted->JoinRaidRoom(guildId, battlegroupId, dataHolder);
    co_return raidDatabase != nullptr;
}

Task<> RaidRoom::LeaveRaidDatabase(GvOnline::FirebaseApi* hosted) {
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidRoomSemaphore.Acquire();
    raidDatabase = nullptr;
    if (hosted && !guildId.empty()) hosted->LeaveRaidRoom(guildId, battlegroupId);
}
