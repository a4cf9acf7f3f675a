#include "guilds/screens/chat/GuildsChatSubmenu.h"

#include "engine/text/Label.h"
#include "engine/text/TextInput.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/chat/ChatController.h"
#include "online/session/OnlineManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(MessageOfTheDayPopup)
REGISTER_COMPONENT(HeaderChatSubmenu)
REGISTER_COMPONENT(GuildsChatSubmenu)
REGISTER_ACTIONS(GuildsChatSubmenu, WriteMessageOfTheDay)

void MessageOfTheDayPopup::SetupPopup(Delegate<void(const std::string&)> confirmMessage) {
    confirmButton->RemoveAllListeners();
    confirmButton->AddListener(this, [this, confirmMessage] { confirmMessage(inputText->text()); });
}

void HeaderChatSubmenu::Initialize(const MemberInfo& playerInfo, Callback closeMessageOfTheDay) {
    GuildViews::ShowAvatar(*playerAvatar, playerInfo);
    playerName->SetText(playerInfo.player_info.nickname + " - ");
    GuildViews::ShowRank(*playerRank, playerInfo.level);
    closeButton->gameObject().SetActive(playerInfo.level != MemberRankEnum::Member);
    closeButton->RemoveAllListeners();
    closeButton->AddListener(std::move(closeMessageOfTheDay));
}

void GuildsChatSubmenu::ShowContent() {
    if (IsContentActive()) return;
    GuildsSubmenuGeneric::ShowContent();
    CloseMessageOfTheDay();
    chatController->StartChat();
    GuildManager::Callbacks::OnGuildRefreshed.RegisterOnce(this, &GuildsChatSubmenu::RefreshInterface);
    RefreshInterface();
}

void GuildsChatSubmenu::HideContent() {
    GuildManager::Callbacks::OnGuildRefreshed.Unregister(this, &GuildsChatSubmenu::RefreshInterface);
    chatController->StopChat();
    GuildsSubmenuGeneric::HideContent();
}

void GuildsChatSubmenu::RefreshInterface() {
    if (!OnlineManager::GuildApi()->OwnMember()) return;
    CloseMessageOfTheDay();
    meesageOfTheDayButton->SetActive(false);
}

void GuildsChatSubmenu::WriteMessageOfTheDay() {
    PopupReferences::instance()
        ->Open<MessageOfTheDayPopup>(messageOfTheDayPopup)
        ->SetupPopup({this, &GuildsChatSubmenu::SetMessageOfTheDay});
}

void GuildsChatSubmenu::ShowHeader(bool shown) {
    headerChatubmenu->gameObject().SetActive(shown);
    RectTransform& view = scrollRect->rectTransform();
    view.SetOffsetMax({view.offsetMax().x, shown ? topValueWithMessageOfTheDay : topValueWithoutMessageOfTheDay});
}
