#include "online/realtime/GuildStatusMonitor.h"

#include "engine/text/Format.h"

namespace GvOnline {

Task<> GuildStatusMonitor::Load(RealtimeDatabase& database, std::string currentGuildId,
                                GuildChangedAction guildChangedAction) {
    latestGuildId = std::move(currentGuildId);
    if (userId.empty()) co_return;
    newGuildDelegate = std::move(guildChangedAction);
    const RealtimeDatabase::SnapshotHandler onChild(this, &GuildStatusMonitor::OnGuildChanged);
    userGuildDb = std::make_shared<RealtimeDatabase::Listener>(Realtime::Query{Format(Realtime::userNode, userId)},
                                                               onChild, onChild);
    // The monitor may be dropped during this wait, so nothing of it is touched afterwards.
    try {
        co_await database.Listen(userGuildDb);
    } catch (const Hosted::Error& error) {
        RealtimeDatabase::LogFailure("KickMonitor::Load", error);
    }
}

void GuildStatusMonitor::OnGuildChanged(const Realtime::Snapshot& child) {
    if (child.key != Realtime::kGuildIdKey || !child.value.IsString()) return;
    const std::string& stored = child.value.AsString();
    const std::string guildId = stored == Realtime::kNoGuild || stored == "None" ? "" : stored;
    if (guildId == latestGuildId) {
        isInitialized = true;
    } else if (isInitialized) {
        latestGuildId = guildId;
        newGuildDelegate(guildId);
    }
}

}  // namespace GvOnline
