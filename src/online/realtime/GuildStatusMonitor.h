#pragma once

#include "online/realtime/RealtimeDatabase.h"

namespace GvOnline {

// Watches the player's own node, where the server writes which guild they are in. It is silent until the node has once
// agreed with what the client believed, and from then on reports each change. It stops when it is dropped.
class GuildStatusMonitor {
public:
    using GuildChangedAction = Delegate<void(std::string)>;

    explicit GuildStatusMonitor(std::string userId) : userId(std::move(userId)) {}

    // The empty id stands for no guild.
    Task<> Load(RealtimeDatabase& database, std::string currentGuildId, GuildChangedAction guildChangedAction);
    bool Watches(std::string_view user, std::string_view guildId) const {
        return userId == user && latestGuildId == guildId;
    }

private:
    void OnGuildChanged(const Realtime::Snapshot& child);

    std::string userId;
    std::string latestGuildId;
    bool isInitialized = false;
    std::shared_ptr<RealtimeDatabase::Listener> userGuildDb;
    GuildChangedAction newGuildDelegate;
};

}  // namespace GvOnline
