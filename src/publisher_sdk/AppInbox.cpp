/*
 * Keeps the inbox messages and raises OnInboxChanged after a change made here.
 */
#include "publisher_sdk/AppInbox.h"

namespace Quillstone {

void AppInbox::Deliver(InboxMessage message) {
    messages.push_back(std::make_shared<InboxMessage>(std::move(message)));
    OnInboxChanged();
}

void AppInbox::ReadMessage(InboxMessage& message) {
    // The exchange yields the earlier flag, so a second reading raises nothing.
    if (!std::exchange(message.IsRead, true)) OnInboxChanged();
}

void AppInbox::DeleteMessage(std::string_view messageId) {
    if (messages.RemoveIf([&](const auto& message) { return message->MessageId == messageId; }) > 0) OnInboxChanged();
}

}  // namespace Quillstone
