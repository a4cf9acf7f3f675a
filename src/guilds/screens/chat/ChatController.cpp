#include "guilds/screens/chat/ChatController.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/TextInput.h"
#include "engine/text/Utf8.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/model/GuildLimits.h"
#include "guilds/screens/chat/GuildChatItem.h"
#include "home/settings/ProfanityFilterManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "ui/widgets/layout/PoolingSystemScrollRect.h"

REGISTER_COMPONENT(ChatController)
REGISTER_ACTIONS(ChatController, SendMessageText)

namespace {

constexpr Color kNoChatColor = Color::FromRgb(0xff6b6f);
// After a launch on a slow network, the room is joined this late.
constexpr double kLongestWaitSeconds = 30;

void NoteChatSeen() {
    GameStateManager::Instance()->lastSeenInChatTs = TimerUtility::CurrentTs();
}

}  // namespace

void ChatController::OnCreate() {
    messageInput->SetCharacterLimit(GuildLimits::kLongestChatMessage);
    messageInput->filter = &TextInput::RefusePictures;
    messageInput->onSubmit.Add({this, [this](const std::string&) { SendMessageText(); }});
}

void ChatController::StartChat() {
    StopChat();
    GuildsRaidsManager::instance()->OnChatHistoryLoaded.Add(this, &ChatController::IsChatAvailable);
    GuildsRaidsManager::instance()->OnChatMessageUpdate.Add(this, &ChatController::NewMessageArrieved);
    poolingSystem->OnFill.Add(this, &ChatController::OnFillItem);
    isRoomOverdue = false;
    waitForRoom = StartRoutine(WaitForRoom());
    IsChatAvailable();
}

void ChatController::StopChat() {
    waitForRoom.Stop();
    messageInput->SetText("");
    GuildsRaidsManager::instance()->OnChatHistoryLoaded.Remove(this, &ChatController::IsChatAvailable);
    GuildsRaidsManager::instance()->OnChatMessageUpdate.Remove(this, &ChatController::NewMessageArrieved);
    poolingSystem->OnFill.Remove(this, &ChatController::OnFillItem);
    NoteChatSeen();
}

Routine ChatController::WaitForRoom() {
    co_await RealSeconds(kLongestWaitSeconds);
    isRoomOverdue = true;
    // Redrawing the messages would take whoever reads back in them to the newest.
    if (!OnlineManager::GuildApi()->IsGuildChatAvailable()) IsChatAvailable();
}

void ChatController::IsChatAvailable() {
    poolingSystem->InitData(ListRows(OnlineManager::GuildApi()->IsGuildChatAvailable()));
    poolingSystem->GoToPosition(0);
}

void ChatController::NewMessageArrieved() {
    poolingSystem->AddNewItem(ListRows(OnlineManager::GuildApi()->IsGuildChatAvailable()));
}

List<float> ChatController::ListRows(bool available) {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    List<float> heights;
    rowMessages.clear();
    for (int i = 0; available && i < hub.messageHeights.count(); ++i) {
        if (hub.messageHeights[i] == 0) continue;
        rowMessages.push_back(i);
        heights.push_back(hub.messageHeights[i]);
    }
    if (showsNewestOnly && !heights.empty()) {
        rowMessages = {rowMessages.back()};
        heights = {heights.back()};
    }
    SetInfoItemMessage(available, heights.empty() && !hub.IsChatLoading());
    EnableMessageArea(available);
    if (available) hub.SetSomethingToClaimChat(false);
    return heights;
}

void ChatController::SetInfoItemMessage(bool available, bool noMessage) {
    const bool error = !available && isRoomOverdue;
    const std::string_view key = available       ? "String_NoMessageInChat"
                                 : isRoomOverdue ? "String_CouldNotConnectToChat"
                                                 : "String_loading_game";
    infoItemMessageText->gameObject().SetActive(!available || noMessage);
    infoItemMessageText->SetText(Locale::GetString(key));
    infoItemMessageText->SetColor(error ? kNoChatColor : Colors::kWhite);
}

void ChatController::EnableMessageArea(bool val) {
    sendButton->SetInteractable(val);
    messageInput->SetInteractable(val);
}

void ChatController::OnFillItem(int index, GameObject& row) {
    // While a room that was joined anew is loading, the list is shorter than the rows.
    const List<GvOnline::ChatMessage>& messages = GuildsRaidsManager::instance()->messagesList;
    if (!messages.HasIndex(rowMessages[index])) return row.SetActive(false);
    row.GetComponent<GuildChatItem>()->SetupItem(messages[rowMessages[index]]);
}

void ChatController::SendMessageText() {
    if (!messageSending && !Utf8::Trim(messageInput->text()).empty()) StartTask(Send(messageInput->text()));
}

Task<> ChatController::Send(std::string txt) {
    StandardChatMessage message;
    message.id = OnlineManager::PlayerId();
    message.text = ProfanityFilterManager::instance()->FilterText(txt);
    messageSending = true;
    const bool sent = co_await OnlineManager::GuildApi()->SendMessage(message);
    messageSending = false;
    if (sent && messageInput->text() == txt) messageInput->SetText("");
}

void ChatController::GoToPosition(bool isChatOpen, float time) {
    poolingSystem->GetComponent<ScrollView>()->SetAxes(isChatOpen ? Axes::Vertical : Axes::None);
    showsNewestOnly = !isChatOpen;
    IsChatAvailable();
    StartRoutine(HoldAtBottom(time));
}

Routine ChatController::HoldAtBottom(float seconds) {
    for (float left = seconds; left > 0; left -= Time::delta()) {
        poolingSystem->GoToPosition(0);
        co_await NextFrame();
    }
    poolingSystem->GoToPosition(0);
}
