#pragma once

#include "engine/codec/Records.h"
#include "online/realtime/ChatMessage.h"
#include "standin/server/guilds/GuildStore.h"
#include "standin/server/realtime/RealtimeService.h"

// The guilds' part of the realtime database: a chat thread for each, which its present members read and write, and a
// node for each player that names their guild.
class GuildRooms {
public:
    GuildRooms(RealtimeService& realtime, GuildStore& store);

    // A system message.
    template <class Payload>
    void Announce(int64_t guildId, GvOnline::ChatMessage::Type type, const Payload& payload, DateTime time) {
        realtime.Push(ThreadOf(guildId), std::to_string(time.ToUnixSeconds()),
                      GvOnline::ChatMessage::SerializeChatMessage(type, ToValue(payload), ""));
    }
    // For a simulated member.
    void Say(int64_t guildId, const GuildActor& author, std::string text);
    void RemoveThread(int64_t guildId) { realtime.Remove(ThreadOf(guildId)); }
    // Writes the player's node from the tables.
    void PublishGuildOf(const std::string& playerId);

private:
    static std::string ThreadOf(int64_t guildId);
    std::optional<std::string> OpenUserNode(const ApiRequest& request, const RealtimeService::Path& path);
    std::optional<std::string> OpenThread(const ApiRequest& request, const RealtimeService::Path& path);
    void TakeMessage(const ApiRequest& request, RealtimeService::Path path, const Value& value);
    void Post(const std::string& thread, int64_t second, const StandardChatMessage& message, std::string_view authorId);

    RealtimeService& realtime;
    GuildStore& store;
};
