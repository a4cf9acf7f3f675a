/*
 * Opens and closes the tournament hub and picks its first page. The open event starts a routine
 * that shows the containers, waits for the tournament data and then lets ShowFirstPage choose
 * between the progress page, the instructions and a popup with the reason for refusing. A false
 * result on that path leads to CloseMenu, which also gives the map its controls and menus back.
 * The pages share the hub's selected tier, end time and rule texts.
 */
#include "liveops/tournament/screens/CRUXMenu.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/render/Screen.h"
#include "home/BottomContentMenu.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxUpgradeInfo.h"
#include "liveops/tournament/screens/CRUXInstructions.h"
#include "liveops/tournament/screens/CRUXProgressMenu.h"
#include "liveops/tournament/screens/CRUXSeeAllRewardsMenu.h"
#include "liveops/tournament/screens/CRUXSelectLeagueMenu.h"
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardMenu.h"
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"
#include "liveops/tournament/screens/upgrades/CRUXUpgradeMenu.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "online/session/OnlineManager.h"
#include "shop/screens/MarketShopMenu.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/Spinners.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(CRUXMenu)

namespace {

void TellPlayer(std::string_view titleKey, std::string_view messageKey) {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString(titleKey), Locale::GetString(messageKey));
}

void TellComingSoon() {
    TellPlayer("String_CRUX_ComingSoon_title", "String_CRUX_ComingSoon");
}

}  // namespace

void CRUXMenu::OnEnable() {
    GlobalCallbacks::OnShowCruxMenu.Register(this, &CRUXMenu::OnShowCruxMenuCB);
    GlobalCallbacks::OnTournamentExpired.Register(this, &CRUXMenu::OnTournamentExpiredCB);
}

void CRUXMenu::OnDisable() {
    GlobalCallbacks::OnShowCruxMenu.Unregister(this, &CRUXMenu::OnShowCruxMenuCB);
    GlobalCallbacks::OnTournamentExpired.Unregister(this, &CRUXMenu::OnTournamentExpiredCB);
}

void CRUXMenu::OnShowCruxMenuCB() {
    // While the data is awaited no page is active yet, so the routine's handle has to block a
    // second opening as well.
    if (!showMenuRoutineRunning.running() && !IsInCruxMenu())
        showMenuRoutineRunning = StartRoutine(ShowCruxMenuRoutine());
}

Routine CRUXMenu::ShowCruxMenuRoutine() {
    content->SetActive(true);
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    contentNoMask->SetActive(true);
    // The containers are already active at this point, so a refusal has to undo that.
    if (!co_await AwaitTournament()) CloseMenu();
}

Task<bool> CRUXMenu::AwaitTournament() {
    if (GameVars::Crux_enable_state()) {
        TellComingSoon();
        co_return false;
    }
    if (!OnlineManager::HasInternet()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        co_return false;
    }
    const Ref<CruxManager> crux = CruxManager::instance();
    // Ends when the manager is ready, when it needs an update, or when the player cancels. Only
    // the last makes this false.
    const bool answered =
        co_await Spinners::WaitOrCancel([crux] { return crux->IsInitialized() || crux->RequiresUpdate(); });
    co_return ShowFirstPage(!answered);
}

// The reasons for refusing are checked before the cancellation, so a player who gave up waiting
// still learns of a required update or a missing tournament. If all is well, a cancelled wait
// closes the hub without a word.
bool CRUXMenu::ShowFirstPage(bool cancelled) {
    CruxManager& crux = *CruxManager::instance();
    if (crux.RequiresUpdate()) {
        TellPlayer("String_CRUX_Update_title", "String_CRUX_Update");
        return false;
    }
    if (!crux.HasValidTournamentAndValidTime()) {
        // A tournament that is scheduled but not valid now gets its own popup.
        crux.ScheduledTournament() ? PopupReferences::instance()->ShowCruxPendingPopup() : TellComingSoon();
        return false;
    }
    if (cancelled) return false;

    crux.SetEventPopupShowed(true);
    // CloseMenu is the counterpart that enables the controls again.
    MapManager::instance()->DisableControls(false);
    if (crux.IsJoined()) {
        selectedTier = crux.GetJoinedTier();
        progressMenu->ShowNoAnim(nullptr);
    } else {
        instructionsMenu->ShowNoAnim(nullptr);
        instructionsMenu->Setup();
    }
    return true;
}

// Works from any stage of opening, even if no page has been shown yet.
void CRUXMenu::CloseMenu() {
    for (CRUXSubMeniu* page : Pages()) page->gameObject().SetActive(false);
    content->SetActive(false);
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
    contentNoMask->SetActive(false);
    BottomContentMenu::instance()->gameObject().SetActive(true);
    MapManager::instance()->EnableControls();
    MapMenu::instance()->gameObject().SetActive(true);
    // Ends a wait that is still going on when the hub is closed from outside. The call can also
    // come from this very routine, after a refusal, which is why it stands last.
    showMenuRoutineRunning.Stop();
}

void CRUXMenu::OnTournamentExpiredCB(GvOnline::Tournament*) {
    // Closing brings back the map's bars, which would then lie over whatever else is open.
    if (!content->activeSelf()) return;
    // Must be read before CloseMenu, which hides the pages and would make it false. If the hub was
    // still waiting for data, it closes without the news.
    const bool wasOpen = IsInCruxMenu();
    CloseMenu();
    if (wasOpen) TellPlayer("String_cx_ended_title", "String_cx_ended_msg");
}

// Both CloseMenu and IsInCruxMenu go by this list. A new page has to be added here, or it would
// neither be hidden on closing nor count as open.
List<CRUXSubMeniu*> CRUXMenu::Pages() const {
    return {seeAllRewardsMenu.get(), selectLeagueMenu.get(), chooseHeroesMenu.get(), upgradeMenu.get(),
            leaderboardMenu.get(),   progressMenu.get(),     instructionsMenu.get()};
}

bool CRUXMenu::IsInCruxMenu() const {
    return std::ranges::any_of(Pages(), &CRUXSubMeniu::IsContentActive);
}

void CRUXMenu::SetCruxMenuActive(CRUXSubMeniu& subMenu) {
    subMenu.gameObject().SetParent(contentNoMask);
}

void CRUXMenu::PrepareCruxMenuForAnimation(CRUXSubMeniu& subMenu) {
    subMenu.gameObject().SetParent(content);
}

// Callers must stop on an empty result, because the hub is closed by then.
std::optional<DateTime> CRUXMenu::RequireEndTime() {
    const std::optional<DateTime> end = CruxManager::instance()->TournamentEndTime();
    if (!end) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        CloseMenu();
    }
    return end;
}

void CRUXMenu::ShowNotEnoughSugarloafsPopup() {
    const auto popup = PopupReferences::instance()->ShowGenericPopup(
        Locale::GetString("String_Not_Enough_Currency"), Locale::GetString("String_Not_Enough_Second_Currency"), {});
    const auto goShopping = [this, popup] {
        // Closing switches the map's menus back on, so it is done before the shop opens.
        CloseMenu();
        MarketShopMenu::instance()->OpenOn(ClientShopTab::SugarloafShop);
        popup->DisableObject();
    };
    popup->ActivateAction->SetActionCallback({this, goShopping});
}

std::string CRUXMenu::HowToPlay() const {
    // The order of the arguments is fixed by the localized text: hero, weapon, kill type.
    return Locale::GetString("String_cx_How_to_Play_Desc", heroInfo->Tooltip(), weaponInfo->Tooltip(),
                             killTypeInfo->Tooltip());
}

void CRUXMenu::ShowHowToPlay(std::string_view text) {
    // Placed at the middle of the screen, for example at 960 by 540 on a 1920 by 1080 display.
    TooltipManager::gameplayInstance()->ShowTooltip(text, Locale::GetString("String_cx_How_to_play"),
                                                    Vec3(Screen::width() / 2, Screen::height() / 2, 0));
}
