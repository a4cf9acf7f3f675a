#pragma once

#include "core/events/CallbackGenerics.h"
#include "engine/codec/Records.h"
#include "online/realtime/ChatMessage.h"
#include "online/realtime/RealtimeDatabase.h"

namespace GvOnline {

// One chat thread: its recent history, the messages that arrive, and sending. The thread has a child for each second in
// which something was said, and that bucket a child for each message.
class ChatRoom : public RealtimeRoom, public std::enable_shared_from_this<ChatRoom> {
public:
    static constexpr int chatDayHistoryInDays = 7;
    // It counts buckets.
    static constexpr int chatMessageLimit = 200;

    ChatRoom(RealtimeDatabase& database, std::string rootReference, std::string userId)
        : database(database), rootReference(std::move(rootReference)), userId(std::move(userId)) {}

    Task<bool> LoadMessages();
    void CleanObject() override;
    bool IsLoaded() const { return queryReference != nullptr; }

    // The message comes back like anyone's.
    template <class Payload>
    Task<bool> SendMessage(const Payload& message, ChatMessage::Type messageType) {
        return Push(ChatMessage::SerializeChatMessage(messageType, ToValue(message), userId));
    }

    // Oldest first.
    List<ChatMessage> GetChatEntriesCopy() const;
    int GetChatSize() const { return chatHistory.count(); }

    // Once for each message.
    GenericVoidDelegate<const ChatMessage&> OnNewChatMessageReceived;

private:
    void AddChatHistory(const Realtime::Snapshot& bucket);
    Task<bool> Push(Value message);

    RealtimeDatabase& database;
    std::string rootReference;
    std::string userId;
    std::shared_ptr<RealtimeDatabase::Listener> queryReference;
    // By unique key.
    OrderedMap<std::string, ChatMessage> chatHistory;
};

}  // namespace GvOnline
