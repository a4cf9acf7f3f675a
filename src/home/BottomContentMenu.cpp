/*
 * Switches between the full screens of the tab bar. At creation each tab's button gets a function
 * that opens its screen, and each entry of menuInfo a callback that closes it. A press ends in
 * Select, which records the tab, closes the other screens and retints the bar, and only then does
 * the new screen open. currentButtonPressed steers both the closing and the tinting, so it has to
 * be set before either runs. Weapons and trinkets are lists under the Gear tab and share a holder
 * with a switch button.
 */
#include "home/BottomContentMenu.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/screens/collections/HeroesMenu.h"
#include "heroes/screens/collections/TrinketsMenu.h"
#include "heroes/screens/collections/WeaponsMenu.h"
#include "heroes/screens/rules/NewRulesMenu.h"
#include "missions/map/MapManager.h"
#include "online/session/OnlineManager.h"
#include "shop/screens/MarketShopMenu.h"

REGISTER_COMPONENT(BottomContentMenu)

namespace {

constexpr Color kOtherTabColor = Color::FromRgb(0x646464);

// Gear itself does not count: ShowGear goes on to ShowWeapons, so the recorded tab is one of the
// two lists.
bool IsGearList(MainMenuButton tab) {
    return tab == MainMenuButton::Weapons || tab == MainMenuButton::Trinkets;
}

void TintTab(const Button& tab, Color color) {
    tab.GetComponentInChildren<Image>()->SetColor(color);
}

// Gives each menu type a plain function to store as its callback. The instance is looked up when
// the tab is closed, not when the callback is bound.
template <class Menu>
void HideTemporarily() {
    Menu::instance()->HideContentTemporary();
}

// The badge is enabled after the bar, and clears itself then.
Routine RefreshShopBadge() {
    co_await EndOfFrame();
    if (MapManager::exists()) MapManager::instance()->RefreshShopButton();
}

}  // namespace

// Works on characters, not bytes: the rest of the text starts after the byte size of the first
// character, so a two-byte "é" is replaced whole. "weapons" becomes "W" plus "eapons". Texts
// shorter than two characters come back unchanged, so "a" stays "a".
std::string BottomContentMenu::CapitalizeFirstLetter(std::string_view str) {
    if (Utf8::Length(str) < 2) return std::string(str);
    const std::string_view first = Utf8::Substring(str, 0, 1);
    return Utf8::ToUpper(first).append(str.substr(first.size()));
}

void BottomContentMenu::OnCreate() {
    LoomSingleton::OnCreate();
    weaponsTrinketsHolder->SetActive(false);
    SetButtonsWithListeners();
    weaponsText->SetText(CapitalizeFirstLetter(Locale::GetString("String_weapons")));
    trinketsText->SetText(CapitalizeFirstLetter(Locale::GetString("String_trinkets")));
    CanSeeGuilds();
}

void BottomContentMenu::OnEnable() {
    StartRoutine(RefreshShopBadge());
}

void BottomContentMenu::SetButtonsWithListeners() {
    using enum MainMenuButton;
    using Menu = BottomContentMenu;
    // Taken by reference, because bind stores the close callback in the entry itself.
    for (MenuInfo& tab : menuInfo) {
        const auto bind = [&](void (Menu::*open)(), Callback close) {
            tab.button->AddListener(this, open);
            tab.closeFunction = std::move(close);
        };
        // Clears earlier listeners first, so that one press cannot open a screen twice.
        tab.button->RemoveAllListeners();
        switch (tab.type) {
            case None: break;
            case Heroes: bind(&Menu::ShowHeroes, HideTemporarily<HeroesMenu>); break;
            // Gear has no screen of its own. The entries for Weapons and Trinkets hold the
            // callbacks that close its two lists.
            case Gear: bind(&Menu::ShowGear, nullptr); break;
            case Guild:
                bind(&Menu::ShowGuild,
                     [] { GuildsRaidsManager::instance()->HideContentInterface(GuildsRaidsInterface::GuildsMenu); });
                break;
            case Rules: bind(&Menu::ShowRules, HideTemporarily<NewRulesMenu>); break;
            case Shop: bind(&Menu::ShowShop, [] { MarketShopMenu::instance()->HideContent(false); }); break;
            // Both buttons share one toggle. That works because WeaponsTrinketsSetBg leaves
            // visible only the button of the list that is not open.
            case Weapons: bind(&Menu::ShowWeaponsTrinkets, HideTemporarily<WeaponsMenu>); break;
            case Trinkets: bind(&Menu::ShowWeaponsTrinkets, HideTemporarily<TrinketsMenu>); break;
        }
    }
}

void BottomContentMenu::Select(MainMenuButton tab) {
    currentButtonPressed = tab;
    // Stores the choice and passes it on in one step: Trinkets stores and passes false. Other tabs
    // leave isWeaponsActive as it was.
    if (IsGearList(tab)) WeaponsTrinketsSetBg(isWeaponsActive = tab == MainMenuButton::Weapons);
    weaponsTrinketsHolder->SetActive(IsGearList(tab));
    MenuOpen();
}

void BottomContentMenu::ShowHeroes() {
    Select(MainMenuButton::Heroes);
    HeroesMenu::instance()->ShowContent();
}

void BottomContentMenu::ShowWeapons() {
    Select(MainMenuButton::Weapons);
    WeaponsMenu::instance()->ShowContent();
}

void BottomContentMenu::ShowTrinkets() {
    Select(MainMenuButton::Trinkets);
    TrinketsMenu::instance()->ShowContent();
}

void BottomContentMenu::ShowRules() {
    // Select skips the screen of the tab being selected, so the toggle below decides on its own
    // whether Rules opens or closes.
    Select(MainMenuButton::Rules);
    NewRulesMenu::instance()->ToggleContent();
}

void BottomContentMenu::ShowShop() {
    Select(MainMenuButton::Shop);
    MarketShopMenu::instance()->ToggleContent();
    // Asked after the toggle, since only then is it known whether the shop really opened.
    if (MarketShopMenu::instance()->IsContentActive()) return;
    // A shop that is offline has not opened, but the screen that gave way to it has left the map's controls off.
    CloseMenu(MainMenuButton::Shop);
    MapManager::instance()->EnableControls();
}

void BottomContentMenu::ShowGuild() {
    currentButtonPressed = MainMenuButton::Guild;
    GuildsRaidsManager& guilds = *GuildsRaidsManager::instance();
    const OnlineManager& online = *OnlineManager::instance();
    // The first obstacle found decides the popup: a player who is offline and also has the mission
    // locked is told about the connection only. Select comes after all the checks, so a refusal
    // leaves the open screen and the tints as they are.
    if (!online.IsCurrentTimeValid() || !OnlineManager::HasInternet()) {
        guilds.ShowBlockingPopup(BlockinPopupReason::CheckYourInternetConenction);
        return;
    }
    if (guilds.IsMissionLocked()) return guilds.ShowLockedRaidPopup(true);
    if (online.AreGuildsFlaggedAsDisabled()) {
        guilds.ShowBlockingPopup(BlockinPopupReason::Maintenance);
        return;
    }
    Select(MainMenuButton::Guild);
    guilds.ShowContentInterface(GuildsRaidsInterface::GuildsMenu);
}

void BottomContentMenu::MenuOpen() {
    HideInterfaces();
    ColoringButtons();
}

// With None recorded, HideInterfaces spares no screen. Weapons is passed to CloseMenu because only
// a gear list makes it hide the holder; the tabs turn white for any type.
void BottomContentMenu::CloseAll() {
    currentButtonPressed = MainMenuButton::None;
    HideInterfaces();
    CloseMenu(MainMenuButton::Weapons);
}

// Changes only the look of the bar. It closes no screen and leaves currentButtonPressed alone.
void BottomContentMenu::CloseMenu(MainMenuButton type) {
    if (IsGearList(type)) weaponsTrinketsHolder->SetActive(false);
    for (const MenuInfo& tab : menuInfo) {
        if (!IsGearList(tab.type)) TintTab(*tab.button, Colors::kWhite);
    }
}

// The type must be present in menuInfo, because the index found is used without a check.
Ref<Button> BottomContentMenu::ButtonOf(MainMenuButton type) const {
    return menuInfo[menuInfo.FindIndex([&](const MenuInfo& tab) { return tab.type == type; })].button;
}

// Runs the callback of every other tab whether or not its screen is open.
void BottomContentMenu::HideInterfaces() {
    for (const MenuInfo& tab : menuInfo) {
        if (tab.type != currentButtonPressed) tab.closeFunction();
    }
}

void BottomContentMenu::ColoringButtons() {
    // The lists have no tab of their own on the bar, so an open Weapons or Trinkets list lights
    // Gear.
    const MainMenuButton lit = IsGearList(currentButtonPressed) ? MainMenuButton::Gear : currentButtonPressed;
    for (const MenuInfo& tab : menuInfo) {
        if (!IsGearList(tab.type)) TintTab(*tab.button, tab.type == lit ? Colors::kWhite : kOtherTabColor);
    }
}

void BottomContentMenu::WeaponsTrinketsSetBg(bool isWeaponActive) {
    weaponsTrinketsBgImage->SetSprite(isWeaponActive ? weaponsSprite : trinketsSprite);
    weaponsButtonImage->gameObject().SetActive(!isWeaponActive);
    trinketsButtonImage->gameObject().SetActive(isWeaponActive);
}

void BottomContentMenu::CanSeeGuilds() {
    ButtonOf(MainMenuButton::Guild)->gameObject().SetActive(!GuildsRaidsManager::instance()->BlockGuildsAndRaids());
}
