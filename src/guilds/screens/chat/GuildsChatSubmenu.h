#pragma once

#include "guilds/screens/GuildsSubmenuGeneric.h"
#include "ui/popups/BasePopup.h"

class ChatController;
class Image;
class Label;
class TextInput;
struct MemberInfo;

// Asks for a message of the day.
class MessageOfTheDayPopup : public BasePopup {
public:
    void SetupPopup(Delegate<void(const std::string&)> confirmMessage);

    DERIVED_FIELDS(BasePopup, confirmButton, inputText)

private:
    void CleanUp() override {}

    Ref<Button> confirmButton;
    Ref<TextInput> inputText;
};

// Who wrote the message of the day.
class HeaderChatSubmenu : public Component {
public:
    void Initialize(const MemberInfo& playerInfo, Callback closeMessageOfTheDay);

    FIELDS(playerAvatar, playerName, playerRank, closeButton)

private:
    Ref<Image> playerAvatar;
    Ref<Label> playerName, playerRank;
    Ref<Button> closeButton;
};

// The chat tab. The server keeps no message of the day, so members are not shown its button.
class GuildsChatSubmenu : public GuildsSubmenuGeneric {
public:
    void ShowContent() override;
    void HideContent() override;

    void WriteMessageOfTheDay();
    void SetMessageOfTheDay(const std::string& message) { ShowHeader(true); }
    void CloseMessageOfTheDay() { ShowHeader(false); }

    DERIVED_FIELDS(GuildsSubmenuGeneric, headerChatubmenu, meesageOfTheDayButton, messageOfTheDayPopup, chatController,
                   topValueWithoutMessageOfTheDay, topValueWithMessageOfTheDay)

private:
    void RefreshInterface();
    void ShowHeader(bool shown);

    Ref<HeaderChatSubmenu> headerChatubmenu;
    Ref<GameObject> meesageOfTheDayButton, messageOfTheDayPopup;
    Ref<ChatController> chatController;
    float topValueWithoutMessageOfTheDay = -485;
    float topValueWithMessageOfTheDay = -755;
};
