#include "online/realtime/ChatMessage.h"

#include "engine/codec/Records.h"

namespace GvOnline {
namespace {

template <class Payload>
std::shared_ptr<const IChatMessage> ReadAs(const Value& payload) {
    return std::make_shared<Payload>(FromValue<Payload>(payload));
}

std::shared_ptr<const IChatMessage> ReadPayload(ChatMessage::Type type, const Value& payload) {
    using enum ChatMessage::Type;
    if (!payload.IsMap()) return nullptr;
    switch (type) {
        case Standard: return ReadAs<StandardChatMessage>(payload);
        case PlayerJoined:
        case PlayerLeft:
        case PlayerPromoted:
        case PlayerDemoted:
        case PlayerApplied: return ReadAs<PlayerActionChatMessage>(payload);
        case PlayerKicked: return ReadAs<PlayerKickedChatMessage>(payload);
        case PlayerDonated: return ReadAs<PlayerDonatedChatMessage>(payload);
        case LeaderInactiveWarning: return ReadAs<LeaderInactiveWarningChatMessage>(payload);
        case RaidStarted:
        case RaidEnded:
        case RaidAbandoned: return ReadAs<RaidStartedChatMessage>(payload);
        case RaidDifficultyUnlocked: return ReadAs<RaidDifficultyUnlockedChatMessage>(payload);
        default: return nullptr;
    }
}

}  // namespace

Value ChatMessage::SerializeChatMessage(Type type, const Value& payload, std::string_view authorId) {
    return Value::Map({{payloadKey, Json::Write(payload)}, {typeKey, EnumName(type)}, {authorKey, authorId}});
}

std::optional<ChatMessage> ChatMessage::DeserializeChatMessage(int64_t timestamp, std::string key, const Value& map) {
    try {
        const Type type = TryParseEnum<Type>(map[typeKey].AsString()).value_or(Type::Unknown);
        auto message = ReadPayload(type, Json::Parse(map[payloadKey].AsString()));
        if (message) return ChatMessage{type, timestamp, std::move(key), std::move(message)};
    } catch (const CodecError&) {
        // One bad message must not cost the others.
    }
    return std::nullopt;
}

}  // namespace GvOnline
