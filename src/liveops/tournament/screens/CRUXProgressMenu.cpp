/*
 * Fills the page of a joined player with their league, own leaderboard row, time left and upgrade
 * hint, and opens the team, upgrade, leaderboard and help screens from it. Creation binds the
 * buttons and events; enabling draws the content, and a rush draws it again. The league comes from
 * the hub's selectedTier, which has to be set before the page is enabled. Other pages are reached
 * through the hub.
 */
#include "liveops/tournament/screens/CRUXProgressMenu.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CruxTimeLeft.h"
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardItem.h"
#include "liveops/tournament/screens/leaderboard/CRUXLeaderboardMenu.h"
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"
#include "liveops/tournament/screens/upgrades/CRUXRushPopup.h"
#include "liveops/tournament/screens/upgrades/CRUXUpgradeMenu.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(CRUXProgressMenu)
REGISTER_ACTIONS(CRUXProgressMenu, ShowHowGameWorks)

void CRUXProgressMenu::OnCreate() {
    selectTeamRef->SetActionCallback({this, &CRUXProgressMenu::OnSelectTeamPressedCB});
    upgradeButtonRef->SetActionCallback({this, &CRUXProgressMenu::OnUpgradePressedCB});
    leaderboardButtonRef->SetActionCallback({this, &CRUXProgressMenu::ShowLeaderboard});
    rushButton->rushed.Add(this, &CRUXProgressMenu::RefreshMenu);
    // A score that was still on its way when the page opened.
    GlobalCallbacks::OnCruxLeaderboardRefreshed.Register(
        {this, [this](const CruxManager::Leaderboard&) { currentPlayer->ShowOwnRow(); }});
}

void CRUXProgressMenu::OnEnable() {
    CRUXSubMeniu::OnEnable();
    const int tier = CRUXMenu::instance()->selectedTier;
    leagueLogo->SetSprite(SpriteManager::instance()->GetLeagueLogoSprite(tier));
    title->SetText(Locale::GetString("String_league_number", tier));
    RefreshMenu();
}

void CRUXProgressMenu::RefreshMenu() {
    const CruxManager& crux = *CruxManager::instance();
    currentPlayer->ShowOwnRow();
    upgradeButtonArrow->SetActive(crux.IsJoined() && crux.IsUpgradePossible());
    timer->TrackExpireTime(crux.TournamentEndTime());
    // Without an end time the label stays blank and the hub is asked to deal with it. That waits
    // for the end of the frame, since this can run from OnEnable while ShowMenu is still switching
    // the page on.
    if (!crux.TournamentEndTime()) StartRoutine(CloseWithoutServerTime());
}

// Not from inside the hook that opens the page.
Routine CRUXProgressMenu::CloseWithoutServerTime() {
    co_await EndOfFrame();
    CRUXMenu::instance()->RequireEndTime();
}

void CRUXProgressMenu::OnSelectTeamPressedCB() {
    const CRUXMenu& hub = *CRUXMenu::instance();
    hub.chooseHeroesMenu->OpenForLeague(*this, hub.selectedTier);
}

void CRUXProgressMenu::OnUpgradePressedCB() {
    CRUXUpgradeMenu& upgrades = *CRUXMenu::instance()->upgradeMenu;
    upgrades.ShowFromLeft(this, true, AnimationTypes::RectTransform);
    upgrades.RefreshMenu();
}

void CRUXProgressMenu::ShowLeaderboard() {
    CRUXMenu::instance()->leaderboardMenu->ShowNoAnim(this);
}

void CRUXProgressMenu::ShowHowGameWorks() {
    // Adds the rush paragraph to the hub's rules; the league page shows those rules without it.
    CRUXMenu::ShowHowToPlay(CRUXMenu::instance()->HowToPlay() + Locale::GetString("String_CRUX_HowToPlayRush"));
}

void CRUXProgressMenu::OnCloseButtonPressed() {
    // Leaves the hub instead of popping to the page before. This holds for the back key too, as
    // the base registers this virtual method.
    CRUXMenu::instance()->CloseMenu();
}
