#pragma once

#include "online/hosted/FirebaseApi.h"
#include "online/realtime/ChatRoom.h"

// The player's place in one guild's chat thread.
class GuildChat {
public:
    GuildChat(std::string guild_id, GvOnline::FirebaseApi& firebaseInstance)
        : guildId(std::move(guild_id)), firebaseInstance(firebaseInstance) {}

    Task<bool> Join() {
        chatRoom = co_await firebaseInstance.JoinGuildChat(guildId);
        co_return IsAvailable();
    }
    void Leave() {
        chatRoom = nullptr;
        firebaseInstance.LeaveGuildChat(guildId);
    }

    // Not while joining, nor once a change of the hosted user has closed the room.
    bool IsAvailable() const { return chatRoom && chatRoom->IsLoaded(); }
    // Only while it is available.
    GvOnline::ChatRoom& room() const { return *chatRoom; }

    const std::string guildId;

private:
    GvOnline::FirebaseApi& firebaseInstance;
    std::shared_ptr<GvOnline::ChatRoom> chatRoom;
};
