#include "Tour.h"

#include "Autoplayer.h"
#include "Hands.h"
#include "Sight.h"
#include "Wayfinding.h"
#include "core/locale/Locale.h"
#include "engine/render/Screen.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"

namespace {

constexpr int kMostSecondsToLoad = 60;
constexpr double kSecondsOfBattle = 6;

bool ShowsText(const char* key) {
    return Sight::IsVisible({Locale::GetString(key), true});
}

void OpenInTurn(std::initializer_list<const char*> paths) {
    Wayfinding::TapInTurn(paths);
    Wayfinding::Settle();
}

void OpenTheMapsScreens() {
    OpenInTurn({"Tabs/Heroes"});
    OpenInTurn({"Tabs/Gear", "Grid/Items/WeaponCard"});
    OpenInTurn({"Tabs/Gear", "GearTabs/Trinkets"});
    OpenInTurn({"Tabs/Rules"});
    OpenInTurn({"Right/Summon", "PullOne"});
    OpenInTurn({"Right/News", "Buttons/ClaimAll", "Buttons/DeleteRead"});
    OpenInTurn({"TopBar/Settings", "Cloud/Save/Open/Press"});
}

void OpenWhatTheServerRuns() {
    OpenInTurn({"Tabs/Shop", "ShopTabs/Items/Tab3", "Slot0/Buy"});
    OpenInTurn({"Right/Wheel", "Free/Press"});
    OpenInTurn({"Left/Quests", "Weekly/Press"});
    OpenInTurn({"Left/Events", "Items/Journey", "Day1/Claim/Press"});
    OpenInTurn({"Left/Tournament", "Tabs/Other"});
    OpenInTurn({"TabBar/Tabs/Guild", "GuildTabs/Home", "GuildTabs/Guilds", "GuildTabs/Donations", "Donation_0/Donate"});
    OpenInTurn({"Right/GuildContest"});
    OpenInTurn({"Left/Raids/Open", "Nodes/3/Icon"});
    OpenInTurn({"Left/FirstTower"});
}

}  // namespace

bool Tour::AwaitLoading() {
    for (int seconds = 0; seconds < kMostSecondsToLoad; ++seconds) {
        Hands::RunFor(1);
        if (!GameLoadingManager::exists()) continue;
        if (GameLoadingManager::instance()->finished()) return true;
        if (GameStateManager::Instance()->keptDamagedSlots() && Wayfinding::TapIfThere("Buttons/Action")) continue;
        if (ShowsText("String_save_unreadable_title") || ShowsText("String_update_available_title")) return false;
        if (!GameLoadingManager::instance()->LegalPass_v0) Hands::Press(Screen::size() / 2.f);
    }
    throw GameError("the loading screen does not end");
}

bool Tour::Take() {
    Wayfinding::Settle();
    if (Wayfinding::IsOnMap()) OpenTheMapsScreens();
    if (Wayfinding::IsOnMap()) OpenWhatTheServerRuns();
    if (!Autoplayer(TimeSpan::FromHours(1)).Skirmish(kSecondsOfBattle)) return false;
    OpenInTurn({"Card0/Portrait", "HeroButton/Touch"});
    OpenInTurn({"RewardsButton"});
    return true;
}
