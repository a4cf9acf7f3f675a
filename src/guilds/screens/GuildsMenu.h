#pragma once

#include "guilds/screens/GuildsMenuType.h"
#include "ui/menus/GenericInterfaceController.h"

class GuildsSubmenuGeneric;
class Image;
class Label;
class Sprite;

ENUM(GuildsMenuButtonState, Locked, Selected, Unselected);

// The button of one of the menu's tabs.
class GuildsMenuButton : public Component {
public:
    struct ButtonSprite {
        FIELDS(state, sprite)

        GuildsMenuButtonState state = GuildsMenuButtonState::Locked;
        const Sprite* sprite = nullptr;
    };

    void SetButtonBackground(GuildsMenuButtonState state);

    FIELDS(buttonBg, buttonSymbol, buttonText, buttonSprite)

private:
    Ref<Image> buttonBg, buttonSymbol;
    Ref<Label> buttonText;
    List<ButtonSprite> buttonSprite;
};

// The guild's screen: its header, and the tabs Home, Guilds, Chat and Donations. The last two are for members.
class GuildsMenu : public GenericInterfaceController<GuildsMenu> {
public:
    struct MenuType {
        FIELDS(type, menuButton, menu)

        GuildsMenuType type = GuildsMenuType::Home;
        Ref<GuildsMenuButton> menuButton;
        Ref<GuildsSubmenuGeneric> menu;
    };

    // Closes it when it is open.
    void ShowContent() override;
    void HideContent() override;
    bool IsContentActive() const override { return content->activeSelf(); }
    void MakeVisibleContent(bool val) { content->SetActive(val); }
    void OpenMenu(GuildsMenuType type);

    void CloseButtonAction(bool showTutorial);
    void OpenRaids();
    void EditGuild();
    void LeaveGuild();

    FIELDS(content, guiltNameText, guildPowerValueText, menuType, editGuildButton, leaveGuildButton,
           timeToRefreshButtons)

private:
    void OnCreate() override;
    void OnUpdate() override;

    void SetupInterface();
    void SetupHeader();
    void OpenFirstTab();
    void SwitchTo(GuildsMenuType type);
    bool IsLocked(GuildsMenuType type) const;
    void CheckButtonsForNotifications();
    void DrawButtons();

    Ref<GameObject> content;
    Ref<Label> guiltNameText, guildPowerValueText;
    List<MenuType> menuType;
    Ref<GameObject> editGuildButton, leaveGuildButton;
    Ref<GuildsSubmenuGeneric> currentMenu;
    GuildsMenuType currentMenuType = GuildsMenuType::Home;
    // Whether the player was a member when the menu was last drawn.
    bool lastGuildState = false;
    float elapsedTime = 0;
    float timeToRefreshButtons = 1;
};
