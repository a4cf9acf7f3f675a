#pragma once

#include "core/singletons/LoomSingleton.h"

class Button;
class Image;
class Label;
class Sprite;

ENUM(MainMenuButton, None, Heroes, Gear, Guild, Rules, Shop, Weapons, Trinkets);

// The tab bar under the map. Each tab opens one full screen and closes those of the others. Gear has two sub-tabs.
class BottomContentMenu : public LoomSingleton<BottomContentMenu> {
public:
    static std::string CapitalizeFirstLetter(std::string_view str);

    void ShowHeroes();
    void ShowGear() { ShowWeapons(); }
    void ShowWeapons();
    void ShowTrinkets();
    // Switches to the other of the two.
    void ShowWeaponsTrinkets() { isWeaponsActive ? ShowTrinkets() : ShowWeapons(); }
    void ShowRules();
    void ShowShop();
    void ShowGuild();

    void MenuOpen();
    void CloseAll();
    // A screen calls this when it closes, and the bar loses its highlight.
    void CloseMenu(MainMenuButton type);
    void RefreshButtonsContent() { CanSeeGuilds(); }
    Ref<Button> ButtonOf(MainMenuButton type) const;

    FIELDS(weaponsTrinketsHolder, weaponsButtonImage, trinketsButtonImage, weaponsText, trinketsText,
           weaponsTrinketsBgImage, weaponsSprite, trinketsSprite, menuInfo)

private:
    struct MenuInfo {
        FIELDS(type, button)

        MainMenuButton type = MainMenuButton::None;
        Ref<Button> button;
        Callback closeFunction;
    };

    void OnCreate() override;
    void OnEnable() override;

    void SetButtonsWithListeners();
    void Select(MainMenuButton tab);
    void HideInterfaces();
    void ColoringButtons();
    void WeaponsTrinketsSetBg(bool isWeaponActive);
    void CanSeeGuilds();

    Ref<GameObject> weaponsTrinketsHolder;
    Ref<Image> weaponsButtonImage;
    Ref<Image> trinketsButtonImage;
    Ref<Label> weaponsText;
    Ref<Label> trinketsText;
    Ref<Image> weaponsTrinketsBgImage;
    const Sprite* weaponsSprite = nullptr;
    const Sprite* trinketsSprite = nullptr;
    List<MenuInfo> menuInfo;
    MainMenuButton currentButtonPressed = MainMenuButton::None;
    bool isWeaponsActive = false;
};
