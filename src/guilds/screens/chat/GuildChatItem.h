#pragma once

#include "engine/scene/RectTransform.h"
#include "online/realtime/ChatMessage.h"

class Image;
class Label;
struct MemberInfo;

// One row of the chat: a member's words in a bubble, or a line about the guild. It also measures while inactive.
class GuildChatItem : public Component {
public:
    struct MessageComponent {
        FIELDS(holder, avatar, name, rank, message, messageBg)

        Ref<GameObject> holder;
        Ref<Image> avatar;
        Ref<Label> name, rank, message;
        Ref<RectTransform> messageBg;
    };

    // The rich text of a message that the server wrote.
    static std::string GetMessage(const GvOnline::ChatMessage& message);

    void SetupItem(const GvOnline::ChatMessage& message);
    // 0 for the words of someone who has left.
    float GetPrefabHeight() const { return prefabHeight; }

    FIELDS(incomingMessage, outgoingMessage, serverMessage, minHeightForMessageBg, nameHeight, minItemHeight,
           minItemHeightFromServer, maxItemWidth)

private:
    // Answers the row's height.
    float ShowBubble(const MemberInfo& author, std::string_view text);

    MessageComponent incomingMessage, outgoingMessage;
    Ref<Label> serverMessage;
    float minHeightForMessageBg = 85;
    float nameHeight = 50;
    float minItemHeight = 135;
    float minItemHeightFromServer = 90;
    float maxItemWidth = 690;
    float prefabHeight = 0;
};
