/*
 * Ties guild seats to the realtime database: decides which paths a player may open, checks and
 * files the chat messages they push, and writes the node that holds their guild's id. A player's
 * message passes the thread check, then the checks of author and text, then gets a bucket named
 * after a second, and is stored by the same step that serves simulated members. Access is worked
 * out from the store each time, so a change of seat counts from the next open or push.
 */
#include "standin/server/guilds/GuildRooms.h"

#include "engine/base/Strings.h"
#include "engine/codec/Encoding.h"
#include "engine/text/Format.h"
#include "engine/text/Utf8.h"
#include "guilds/model/GuildLimits.h"

using GvOnline::ChatMessage;

namespace {

// A day more than clients ask for.
constexpr int64_t kSecondsThatChatIsKept = 8 * 24 * 3600;
constexpr int64_t kSecondsThatASenderMayLag = 60;
// Counted by bucket, so all who write to a thread in the same second share it.
constexpr int kMostMessagesInASecond = 50;

// A hosted id is only claimed by a player, so the node is kept under the player's own id.
std::string NodeOfPlayer(const std::string& playerId) {
    // Hex leaves only digits and letters, so no character of an id can be taken for a path
    // separator.
    return "players/" + Hex::Encode(playerId);
}

StandardChatMessage RequireOwnMessage(const ApiRequest& request, const Value& value) {
    const auto message = ChatMessage::DeserializeChatMessage(0, "", value);
    const auto* sent = message ? message->As<StandardChatMessage>() : nullptr;
    if (!sent) throw RealtimeService::Denial("a player writes only Standard messages");
    if (sent->id != request.playerId || value[ChatMessage::authorKey] != request.hostedUserId)
        throw RealtimeService::Denial("the message is in another's name");
    StandardChatMessage said = *sent;
    // Flattened before the checks, so that they measure the text that is stored.
    said.text = Utf8::ToOneLine(said.text);
    if (said.text.empty() || Utf8::Length(said.text) > GuildLimits::kLongestChatMessage)
        throw RealtimeService::Denial("the message is empty or too long");
    return said;
}

}  // namespace

GuildRooms::GuildRooms(RealtimeService& realtime, GuildStore& store) : realtime(realtime), store(store) {
    // The rules keep a pointer to this object, so it must stay where it is for as long as the
    // service may call them.
    realtime.AddRule("users", {.open = std::bind_front(&GuildRooms::OpenUserNode, this)});
    realtime.AddRule("threads", {.open = std::bind_front(&GuildRooms::OpenThread, this),
                                 .push = std::bind_front(&GuildRooms::TakeMessage, this)});
}

std::string GuildRooms::ThreadOf(int64_t guildId) {
    return Format(Realtime::guildChatPath, guildId);
}

void GuildRooms::PublishGuildOf(const std::string& playerId) {
    if (SimulatedPlayers::Owns(playerId)) return;
    const auto seat = store.SeatOf(playerId);
    // A player without a guild gets kNoGuild rather than no value; OpenUserNode takes a missing
    // value to mean that the node was never written.
    realtime.Set(NodeOfPlayer(playerId), Realtime::kGuildIdKey,
                 seat ? std::to_string(seat->guild_id) : Realtime::kNoGuild);
}

std::optional<std::string> GuildRooms::OpenUserNode(const ApiRequest& request, const RealtimeService::Path& path) {
    // The client asks by its hosted id and is given the node under its player id. Any other user's
    // path is refused.
    if (Strings::Join(path, "//") != Format(Realtime::userNode, request.hostedUserId)) return std::nullopt;
    const std::string node = NodeOfPlayer(request.playerId);
    if (realtime.Get(node, Realtime::kGuildIdKey).IsNull()) PublishGuildOf(request.playerId);
    return node;
}

std::optional<std::string> GuildRooms::OpenThread(const ApiRequest& request, const RealtimeService::Path& path) {
    const std::string thread = Strings::Join(path, "//");
    if (thread == Realtime::globalNode) return thread;
    const auto seat = store.SeatOf(request.playerId);
    return seat && thread == ThreadOf(seat->guild_id) ? std::optional(thread) : std::nullopt;
}

// The last part of the path is the bucket and the rest is the thread. Going through OpenThread
// again gives writing the same conditions as reading.
void GuildRooms::TakeMessage(const ApiRequest& request, RealtimeService::Path path, const Value& value) {
    const auto asked = Strings::TryParse<int64_t>(path.back());
    path.pop_back();
    const auto thread = OpenThread(request, path);
    if (!thread || !asked) throw RealtimeService::Denial("that is not the player's thread");
    const StandardChatMessage message = RequireOwnMessage(request, value);

    // Clients read the last buckets only, so one in the future would hide the history. A sender's clock may well be
    // ahead, so such a message is not refused: it goes under the present.
    const int64_t now = request.now.ToUnixSeconds();
    // With now at 1000, a message for 1030 goes under 1000, and one for 900 under 940.
    const int64_t second = std::clamp(*asked, now - kSecondsThatASenderMayLag, now);
    if (realtime.Get(*thread, std::to_string(second)).count() >= kMostMessagesInASecond)
        throw RealtimeService::Denial("too many messages at once");
    Post(*thread, second, message, request.hostedUserId);
}

// Skips the checks in TakeMessage, so the caller answers for the length and rate of the text. The
// player id also serves as the author's id.
void GuildRooms::Say(int64_t guildId, const GuildActor& author, std::string text) {
    StandardChatMessage message;
    message.text = std::move(text);
    message.id = author.playerId;
    Post(ThreadOf(guildId), author.now.ToUnixSeconds(), message, author.playerId);
}

void GuildRooms::Post(const std::string& thread, int64_t second, const StandardChatMessage& message,
                      std::string_view authorId) {
    // Old buckets go only when a chat message is posted; a quiet thread keeps its history until
    // then, since Announce removes nothing.
    realtime.RemoveNumberedBelow(thread, second - kSecondsThatChatIsKept);
    realtime.Push(thread, std::to_string(second),
                  ChatMessage::SerializeChatMessage(ChatMessage::Type::Standard, ToValue(message), authorId));
}
