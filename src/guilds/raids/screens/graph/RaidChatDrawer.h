#pragma once

#include "engine/scene/Component.h"

class Animator;
class ChatController;
class Label;

// The guild's chat at the foot of the graph. Closed, it shows the newest message.
class RaidChatDrawer : public Component {
public:
    void StartClosed();
    void Stop();
    void ExpandChat() { SetOpen(!chatIsOpen); }

    FIELDS(chatController, tapToExpandText, expandChatImage, closeChatImage, chatAnimator)

private:
    void SetOpen(bool open);

    Ref<ChatController> chatController;
    Ref<Label> tapToExpandText;
    Ref<GameObject> expandChatImage, closeChatImage;
    Ref<Animator> chatAnimator;
    bool chatIsOpen = false;
};
