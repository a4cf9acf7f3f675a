/*
 * Opens and closes the chat drawer, and starts and stops the chat in it. SetOpen stores the flag
 * that ExpandChat flips, then brings the hint, the two images, the animation and the chat's
 * position in line with it.
 */
#include "guilds/raids/screens/graph/RaidChatDrawer.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/tween/Animator.h"
#include "guilds/screens/chat/ChatController.h"

REGISTER_COMPONENT(RaidChatDrawer)
REGISTER_ACTIONS(RaidChatDrawer, ExpandChat)

namespace {
constexpr float kSecondsPastSlide = 0.1f;
}

void RaidChatDrawer::StartClosed() {
    chatController->StartChat();
    SetOpen(false);
}

void RaidChatDrawer::Stop() {
    chatController->StopChat();
}

void RaidChatDrawer::SetOpen(bool open) {
    chatIsOpen = open;
    tapToExpandText->SetText(Locale::GetString(open ? "String_TapToClose" : "String_TapToExpand"));
    expandChatImage->SetActive(!open);
    closeChatImage->SetActive(open);
    chatAnimator->SetBool("chatIsOpen", open);
    chatController->GoToPosition(open, chatAnimator->duration() + kSecondsPastSlide);
}
