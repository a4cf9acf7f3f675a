#include "guilds/screens/GuildsMenu.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/GuildsSubmenuGeneric.h"
#include "home/BottomContentMenu.h"
#include "missions/map/MapManager.h"
#include "online/session/OnlineManager.h"
#include "tutorial/hints/TutorialStateMachine.h"

REGISTER_COMPONENT(GuildsSubmenuGeneric)
REGISTER_COMPONENT(GuildsMenuButton)
REGISTER_COMPONENT(GuildsMenu)
REGISTER_ACTIONS(GuildsMenu, OpenMenu, CloseButtonAction, OpenRaids, EditGuild, LeaveGuild)

void GuildsMenuButton::SetButtonBackground(GuildsMenuButtonState state) {
    const bool locked = state == GuildsMenuButtonState::Locked;
    const auto look = std::ranges::find(buttonSprite, state, &ButtonSprite::state);
    if (look != buttonSprite.end()) buttonBg->SetSprite(look->sprite);
    buttonSymbol->SetAlpha(locked ? 0.5f : 1);
    buttonText->SetAlpha(locked ? 0.5f : 1);
    GetComponent<Button>()->SetInteractable(!locked);
}

void GuildsMenu::OnCreate() {
    LoomSingleton::OnCreate();
    content->SetActive(false);
}

void GuildsMenu::ShowContent() {
    if (!OnlineManager::GuildApi() || IsContentActive()) return HideContent();
    GenericInterfaceController::ShowContent();
    GuildManager::Callbacks::OnGuildRefreshed.Register(this, &GuildsMenu::SetupInterface);
    GuildManager::Callbacks::OnGuildSearchChanged.Register(this, &GuildsMenu::SetupInterface);
    MapManager::instance()->DisableControls(false);
    content->SetActive(true);
    SetupHeader();
    OpenFirstTab();
}

void GuildsMenu::HideContent() {
    BottomContentMenu::instance()->CloseMenu(MainMenuButton::Guild);
    if (!IsContentActive()) return;
    GenericInterfaceController::HideContent();
    GuildManager::Callbacks::OnGuildRefreshed.Unregister(this, &GuildsMenu::SetupInterface);
    GuildManager::Callbacks::OnGuildSearchChanged.Unregister(this, &GuildsMenu::SetupInterface);
    MapManager::instance()->EnableControls();
    content->SetActive(false);
    if (currentMenu) std::exchange(currentMenu, nullptr)->HideContent();
}

void GuildsMenu::CloseButtonAction(bool showTutorial) {
    HideContent();
    if (showTutorial)
        TutorialStateMachine::Instance().CheckCondition(TutorialCondition::GuildRds_StartTutorialCondition, false);
}

void GuildsMenu::OpenRaids() {
    HideContent();
    GuildsRaidsManager::instance()->OpenRaidsMenu();
}

void GuildsMenu::EditGuild() {
    GuildsRaidsManager::instance()->CreateEditGuild(OnlineManager::GuildApi()->LatestGuild().get());
}

void GuildsMenu::LeaveGuild() {
    GuildsRaidsManager::instance()->InstantiateLeaveGuildPopup();
}

void GuildsMenu::SetupInterface() {
    SetupHeader();
    OnlineManager::GuildApi()->IsMember() != lastGuildState ? OpenFirstTab() : DrawButtons();
}

void GuildsMenu::SetupHeader() {
    const GuildManager& client = *OnlineManager::GuildApi();
    const Guild* guild = client.IsMember() ? client.LatestGuild().get() : nullptr;
    guiltNameText->SetText(guild ? guild->info.name : Locale::GetString("String_Guild"));
    MetagameTMPExtensions::SetInt(*guildPowerValueText, guild ? GuildViews::PowerOf(*guild) : 0);
    leaveGuildButton->SetActive(guild != nullptr);
    editGuildButton->SetActive(guild && client.OwnRank() != MemberRankEnum::Member);
}

void GuildsMenu::OpenFirstTab() {
    lastGuildState = OnlineManager::GuildApi()->IsMember();
    SwitchTo(lastGuildState ? GuildsMenuType::Chat : GuildsMenuType::Home);
}

void GuildsMenu::OpenMenu(GuildsMenuType type) {
    if (IsContentActive() && type != currentMenuType) SwitchTo(type);
}

void GuildsMenu::SwitchTo(GuildsMenuType type) {
    if (currentMenu) currentMenu->HideContent();
    currentMenuType = type;
    currentMenu = menuType[menuType.FindIndex([&](const MenuType& tab) { return tab.type == type; })].menu;
    DrawButtons();
    currentMenu->ShowContent();
}

bool GuildsMenu::IsLocked(GuildsMenuType type) const {
    if (type == GuildsMenuType::Donations)
        return !lastGuildState || !GuildsRaidsManager::instance()->CanAccessDonationsMenu();
    return type == GuildsMenuType::Chat && !lastGuildState;
}

void GuildsMenu::OnUpdate() {
    if (!IsContentActive() || (elapsedTime += Time::delta()) < timeToRefreshButtons) return;
    elapsedTime = 0;
    CheckButtonsForNotifications();
}

void GuildsMenu::CheckButtonsForNotifications() {
    IsLocked(currentMenuType) ? SwitchTo(GuildsMenuType::Home) : DrawButtons();
}

void GuildsMenu::DrawButtons() {
    using enum GuildsMenuButtonState;
    for (const MenuType& tab : menuType)
        tab.menuButton->SetButtonBackground(tab.type == currentMenuType ? Selected
                                            : IsLocked(tab.type)        ? Locked
                                                                        : Unselected);
}
