#include "engine/text/Format.h"
#include "guilds/raids/client/RaidDatabase.h"
#include "online/hosted/FirebaseApi.h"
#include "online/realtime/ChatRoom.h"
#include "online/realtime/GuildStatusMonitor.h"

namespace GvOnline {

Task<std::shared_ptr<ChatRoom>> FirebaseApi::JoinGuildChat(std::string guild_id) {
    return JoinChat(Format(Realtime::guildChatPath, guild_id));
}

Task<std::shared_ptr<ChatRoom>> FirebaseApi::JoinGlobalChat() {
    return JoinChat(Realtime::globalNode);
}

Task<std::shared_ptr<ChatRoom>> FirebaseApi::JoinChat(std::string path) {
    co_await WaitUntilSynced();
    if (const auto open = chatRoomsDict.ValueOr(path)) co_return std::static_pointer_cast<ChatRoom>(open);
    const std::string userId = UserId();
    const auto room = std::make_shared<ChatRoom>(*database, path, userId);
    if (!co_await room->LoadMessages() || UserId() != userId) co_return nullptr;
    chatRoomsDict[path] = room;
    co_return room;
}

void FirebaseApi::LeaveGuildChat(std::string_view guild_id) {
    LeaveRoom(chatRoomsDict, Format(Realtime::guildChatPath, guild_id));
}

Task<std::shared_ptr<RaidDatabase>> FirebaseApi::JoinRaidRoom(std::string guild_id, std::string battlegroup_id,
                                                              std::shared_ptr<RaidDataHolder> dataHolder) {
    co_await WaitUntilSynced();
    const std::string path = Format(Realtime::raidNodePath, guild_id, battlegroup_id);
    if (const auto open = raidRoomsDict.ValueOr(path)) co_return std::static_pointer_cast<RaidDatabase>(open);
    const std::string userId = UserId();
    const auto room = std::make_shared<RaidDatabase>(*database, path, std::move(dataHolder));
    if (!co_await room->LoadDatabase() || UserId() != userId) co_return nullptr;
    raidRoomsDict[path] = room;
    co_return room;
}

void FirebaseApi::LeaveRaidRoom(std::string_view guild_id, std::string_view battlegroup_id) {
    LeaveRoom(raidRoomsDict, Format(Realtime::raidNodePath, guild_id, battlegroup_id));
}

Task<> FirebaseApi::LoadGuildChangedMonitor(std::string currentGuildId,
                                            Delegate<void(std::string)> guildChangedDelegate) {
    co_await WaitUntilSynced();
    if (guildStateMonitor && guildStateMonitor->Watches(UserId(), currentGuildId)) co_return;
    guildStateMonitor = std::make_shared<GuildStatusMonitor>(UserId());
    co_await guildStateMonitor->Load(*database, std::move(currentGuildId), std::move(guildChangedDelegate));
}

Task<> FirebaseApi::WaitUntilSynced() const {
    co_await Until([this] { return firebaseIdSyncedWithServer(); });
}

void FirebaseApi::LeaveRoom(Rooms& rooms, std::string_view path) {
    if (const auto room = rooms.ValueOr(path)) room->CleanObject();
    rooms.Remove(path);
}

void FirebaseApi::LeaveAll(Rooms& rooms) {
    for (const std::string& path : rooms.Keys()) LeaveRoom(rooms, path);
}

}  // namespace GvOnline
