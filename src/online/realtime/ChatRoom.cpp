#include "online/realtime/ChatRoom.h"

#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "online/session/OnlineManager.h"

namespace GvOnline {

Task<bool> ChatRoom::LoadMessages() {
    CleanObject();
    const int64_t start = TimerUtility::CurrentTime().AddDays(-chatDayHistoryInDays).ToUnixSeconds();
    const RealtimeDatabase::SnapshotHandler onBucket(this, &ChatRoom::AddChatHistory);
    queryReference = std::make_shared<RealtimeDatabase::Listener>(
        Realtime::Query{rootReference, std::to_string(start), chatMessageLimit}, onBucket, onBucket);
    try {
        co_await database.Listen(queryReference);
        co_return true;
    } catch (const Hosted::Error& error) {
        RealtimeDatabase::LogFailure("ChatRoom::LoadMessages", error);
    }
    CleanObject();
    // The server may have refused because it knows the player by another user.
    co_await OnlineManager::instance()->ForceUpdateFirebaseId(userId);
    co_return false;
}

void ChatRoom::CleanObject() {
    OnNewChatMessageReceived.UnregisterAll();
    chatHistory.clear();
    queryReference = nullptr;
}

List<ChatMessage> ChatRoom::GetChatEntriesCopy() const {
    List<ChatMessage> entries = chatHistory.Values();
    entries.Sort([](const ChatMessage& a, const ChatMessage& b) { return a.timestamp < b.timestamp; });
    return entries;
}

void ChatRoom::AddChatHistory(const Realtime::Snapshot& bucket) {
    const auto timestamp = Strings::TryParse<int64_t>(bucket.key);
    if (!timestamp || !bucket.value.IsMap()) return;
    // A listener may leave the room meanwhile.
    const auto keptAlive = shared_from_this();
    for (const auto& [key, map] : bucket.value.entries()) {
        const auto message = ChatMessage::DeserializeChatMessage(*timestamp, key.ToString(), map);
        if (message && chatHistory.Add(message->UniqueKey(), *message)) OnNewChatMessageReceived.NotifyAction(*message);
    }
}

Task<bool> ChatRoom::Push(Value message) {
    try {
        co_await database.Push(fmt::format("{}//{}", rootReference, TimerUtility::CurrentTs()), std::move(message));
        co_return true;
    } catch (const Hosted::Error&) {
        co_return false;
    }
}

}  // namespace GvOnline
