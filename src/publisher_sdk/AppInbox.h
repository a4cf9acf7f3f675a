#pragma once

#include <memory>
#include <string>

#include "engine/codec/Value.h"
#include "engine/scene/Delegate.h"

namespace Quillstone {

struct InboxMessage {
    std::string MessageId, Title, Subtitle;
    Value MessageData;
    // Unix seconds.
    int64_t DeliveryTimeStamp = 0;
    bool IsRead = false;
};

// The messages that the publisher's messaging service has sent to this player. The stand-in service sends none.
class AppInbox {
public:
    const List<std::shared_ptr<InboxMessage>>& Messages() const { return messages; }

    // What the messaging service does.
    void Deliver(InboxMessage message);
    void ReadMessage(InboxMessage& message);
    void DeleteMessage(std::string_view messageId);

    Event<> OnInboxChanged;

private:
    List<std::shared_ptr<InboxMessage>> messages;
};

}  // namespace Quillstone
