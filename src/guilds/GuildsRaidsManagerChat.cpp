#include "core/time/TimerUtility.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/chat/GuildChatItem.h"
#include "state/save/GameStateManager.h"

using GvOnline::ChatMessage;

namespace {

constexpr int kMessagesMeasuredInAFrame = 5;

bool IsShownInChat(ChatMessage::Type type) {
    using enum ChatMessage::Type;
    constexpr ChatMessage::Type kShown[] = {Standard,
                                            PlayerJoined,
                                            PlayerLeft,
                                            PlayerKicked,
                                            PlayerPromoted,
                                            PlayerDemoted,
                                            LeaderInactiveWarning,
                                            RaidStarted,
                                            RaidEnded,
                                            RaidAbandoned,
                                            RaidDifficultyUnlocked};
    return std::ranges::count(kShown, type) > 0;
}

}  // namespace

void GuildsRaidsManager::OnGuildChatJoined() {
    chatLoading.Stop();
    messagesList.clear();
    messageHeights.clear();
    heldMessages.emplace();
    StartTask(Client().RegisterToChatMessageUpdates({this, &GuildsRaidsManager::OnChatMessageReceived}));
    CheckNotificationForChatAtStart();
    chatLoading = StartRoutine(LoadChatHistory());
}

Routine GuildsRaidsManager::LoadChatHistory() {
    const List<ChatMessage> history = Client().GetChatMessagesCopy();
    // A thread keeps more than the list does.
    int first = history.count();
    for (int kept = 0; first > 0 && kept < messagesLimit;) kept += IsShownInChat(history[--first].type);
    for (int i = first; i < history.count(); ++i) {
        AddMessageInList(history[i]);
        if ((i - first) % kMessagesMeasuredInAFrame == 0) co_await EndOfFrame();
    }
    const List<ChatMessage> held = *std::exchange(heldMessages, std::nullopt);
    for (const ChatMessage& message : held) AddMessageInList(message);
    OnChatHistoryLoaded();
}

void GuildsRaidsManager::OnChatMessageReceived(const ChatMessage& message) {
    CheckNotificationForChat(message);
    if (heldMessages) return heldMessages->push_back(message);
    GameStateManager::Instance()->lastSeenInChatTs = TimerUtility::CurrentTs();
    AddMessageInList(message);
    OnChatMessageUpdate();
}

void GuildsRaidsManager::AddMessageInList(const ChatMessage& message) {
    if (!IsShownInChat(message.type)) return;
    if (std::ranges::count(messagesList, message.UniqueKey(), &ChatMessage::UniqueKey) > 0) return;
    messagesList.push_back(message);
    messageHeights.push_back(AproximateHeightOfPrefab(message));
    while (messagesList.count() > messagesLimit) {
        messagesList.RemoveAt(0);
        messageHeights.RemoveAt(0);
    }
}

float GuildsRaidsManager::AproximateHeightOfPrefab(const ChatMessage& message) {
    if (!chatItem) {
        chatItem = Instantiate(chatPrefab, &gameObject())->GetComponent<GuildChatItem>();
        chatItem->gameObject().SetActive(false);
    }
    chatItem->SetupItem(message);
    return chatItem->GetPrefabHeight();
}

// Only what present members wrote takes room, and a newcomer's first words can arrive before the guild is read again.
void GuildsRaidsManager::RemeasureChat() {
    if (!Client().IsMember()) somethingToClaimChat = false;
    for (int i = 0; i < messagesList.count(); ++i) {
        const auto* said = messagesList[i].As<StandardChatMessage>();
        if (said && (messageHeights[i] > 0) != (Client().GetMemberInfoByPlayerId(said->id) != nullptr))
            messageHeights[i] = AproximateHeightOfPrefab(messagesList[i]);
    }
    if (!heldMessages) OnChatMessageUpdate();
}

bool GuildsRaidsManager::CheckTimeForChat(int64_t messageTime) const {
    return messageTime - GameStateManager::Instance()->lastSeenInChatTs > secondsToAppearNotificationsForChat;
}

void GuildsRaidsManager::CheckNotificationForChatAtStart() {
    for (const ChatMessage& message : Client().GetChatMessagesCopy()) CheckNotificationForChat(message);
}

void GuildsRaidsManager::CheckNotificationForChat(const ChatMessage& message) {
    // Once lit, it stays so until the chat is looked at.
    if (message.type == ChatMessage::Type::Standard) somethingToClaimChat |= CheckTimeForChat(message.timestamp);
}
