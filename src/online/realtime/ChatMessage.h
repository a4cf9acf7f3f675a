#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Fields.h"

class Value;

namespace GvOnline {

// The base of every payload record.
struct IChatMessage {
    virtual ~IChatMessage() = default;
};

// One message of a chat thread.
struct ChatMessage {
    NESTED_ENUM(Type, Unknown, Standard, Sentinel, PlayerJoined, PlayerLeft, PlayerKicked, PlayerPromoted,
                PlayerDemoted, PlayerApplied, PlayerDonated, LeaderInactiveWarning, JoinNode, RaidStarted, RaidEnded,
                RaidAbandoned, PlayerJoinedRaid, RaidDifficultyUnlocked);

    // The keys of a message in the database. The payload is a JSON text.
    static constexpr char typeKey[] = "type", payloadKey[] = "payload", authorKey[] = "authorId";

    static Value SerializeChatMessage(Type type, const Value& payload, std::string_view authorId);
    // Nothing for a kind that has no payload record, or a payload that cannot be read.
    static std::optional<ChatMessage> DeserializeChatMessage(int64_t timestamp, std::string key, const Value& map);

    std::string UniqueKey() const { return std::to_string(timestamp) + firebaseKey; }
    // Null when the payload is of another kind.
    template <class Payload>
    const Payload* As() const {
        return dynamic_cast<const Payload*>(message.get());
    }

    Type type = Type::Unknown;
    // The Unix second under which it was pushed.
    int64_t timestamp = 0;
    std::string firebaseKey;
    std::shared_ptr<const IChatMessage> message;
};

}  // namespace GvOnline

// What a player wrote. All other kinds are written by the server.
struct StandardChatMessage : GvOnline::IChatMessage {
    FIELDS(text, id)

    std::string text;
    // The author's player id.
    std::string id;
};

struct PlayerActionChatMessage : GvOnline::IChatMessage {
    FIELDS(player_id, name)

    std::string player_id, name;
};

using PlayerJoinedChatMessage = PlayerActionChatMessage;
using PlayerLeftChatMessage = PlayerActionChatMessage;
using PlayerPromotedChatMessage = PlayerActionChatMessage;
using PlayerDemotedChatMessage = PlayerActionChatMessage;
using PlayerAppliedChatMessage = PlayerActionChatMessage;

struct PlayerKickedChatMessage : PlayerActionChatMessage {
    DERIVED_FIELDS(PlayerActionChatMessage, initiator, reason)

    std::string initiator;
    // "kick", "cheater" or "inactivity".
    std::string reason;
};

struct PlayerDonatedChatMessage : GvOnline::IChatMessage {
    FIELDS(player_id, member_id, name, task_index, amount)

    std::string player_id, member_id, name;
    int task_index = 0, amount = 0;
};

struct LeaderInactiveWarningChatMessage : GvOnline::IChatMessage {
    FIELDS(guild_id, player_id, member_id, max_inactive_duration_seconds, name)

    std::string guild_id, player_id, member_id;
    int max_inactive_duration_seconds = 0;
    std::string name;
};

// Also for a raid that has ended or was abandoned.
struct RaidStartedChatMessage : GvOnline::IChatMessage {
    FIELDS(raid_id, raid_grid_id, initiator)

    std::string raid_id, raid_grid_id, initiator;
};

struct RaidDifficultyUnlockedChatMessage : GvOnline::IChatMessage {
    FIELDS(raid_id, difficulty)

    std::string raid_id;
    int difficulty = 0;
};
