#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "ui/popups/QueueInterface.h"

class CRUXHeroSelectionScreen;
class CRUXInstructions;
class CRUXLeaderboardMenu;
class CRUXProgressMenu;
class CRUXSeeAllRewardsMenu;
class CRUXSelectLeagueMenu;
class CRUXSubMeniu;
class CRUXUpgradeMenu;
class CruxUpgradeInfo;

namespace GvOnline {
struct Tournament;
}

// The hub of the tournament's pages. It opens on GlobalCallbacks::OnShowCruxMenu, at the page that fits the player's
// part in this week, or with a popup that says why it cannot.
class CRUXMenu : public LoomSingleton<CRUXMenu>, public QueueInterface {
public:
    void CloseMenu();
    bool IsInCruxMenu() const;
    // The end of the week. Without the server's time there is none, and it tells the player so and closes.
    std::optional<DateTime> RequireEndTime();
    // Offers a player who cannot pay for a round the way to the shop.
    void ShowNotEnoughSugarloafsPopup();
    // The week's rule in words.
    std::string HowToPlay() const;
    static void ShowHowToPlay(std::string_view text);

    // A page stands in one container, and slides in through the other.
    void SetCruxMenuActive(CRUXSubMeniu& subMenu);
    void PrepareCruxMenuForAnimation(CRUXSubMeniu& subMenu);
    GameObject* GetRushPopup() const { return rushPopup; }

    FIELDS(seeAllRewardsMenu, selectLeagueMenu, chooseHeroesMenu, upgradeMenu, leaderboardMenu, progressMenu,
           instructionsMenu, content, contentNoMask, rushPopup, heroInfo, weaponInfo, killTypeInfo)

    Ref<CRUXSeeAllRewardsMenu> seeAllRewardsMenu;
    Ref<CRUXSelectLeagueMenu> selectLeagueMenu;
    Ref<CRUXHeroSelectionScreen> chooseHeroesMenu;
    Ref<CRUXUpgradeMenu> upgradeMenu;
    Ref<CRUXLeaderboardMenu> leaderboardMenu;
    Ref<CRUXProgressMenu> progressMenu;
    Ref<CRUXInstructions> instructionsMenu;
    // The league that was picked, or joined.
    int selectedTier = -1;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnShowCruxMenuCB();
    void OnTournamentExpiredCB(GvOnline::Tournament*);
    Routine ShowCruxMenuRoutine();
    // These are false when the hub cannot stay open.
    Task<bool> AwaitTournament();
    bool ShowFirstPage(bool cancelled);
    List<CRUXSubMeniu*> Pages() const;

    Ref<GameObject> content, contentNoMask, rushPopup;
    Ref<CruxUpgradeInfo> heroInfo, weaponInfo, killTypeInfo;
    RoutineHandle showMenuRoutineRunning;
};
