/*
 * Carries a team-picking page from opening to the start of the battle. SetMenuData stores the
 * league's limits, has the derived page list its heroes, and refills the last team. Pressing start
 * settles the price, asks first if premium currency is needed, then joins the tournament, waits
 * for a connection, takes the payment and starts the mission. The startingCrux flag spans that
 * asynchronous stretch, and blocks a second start and the clearing of slots.
 */
#include "liveops/tournament/screens/team/CRUXRunStart.h"

#include "battle/driver/LevelManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "home/BottomContentMenu.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxTier.h"
#include "liveops/tournament/screens/CRUXMenu.h"
#include "liveops/tournament/screens/CRUXProgressMenu.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "ui/currency/OtherCurrencyPopupBehavior.h"
#include "ui/popups/PopupReferences.h"
#include "ui/popups/Spinners.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(CRUXRunStart)
REGISTER_ACTIONS(CRUXRunStart, OnStartButtonPressed, OnShowInfo, OnShowTicketTooltip)

namespace {

bool IsConnected() {
    return OnlineManager::instance()->IsCurrentTimeValid() && OnlineManager::HasInternet();
}

void ShowMapBars(bool shown) {
    // Either bar may not exist when the page opens or closes, so each is checked before its
    // instance is used.
    if (MapMenu::exists()) MapMenu::instance()->gameObject().SetActive(shown);
    if (BottomContentMenu::exists()) BottomContentMenu::instance()->gameObject().SetActive(shown);
}

void TellJoinFailed() {
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_error"),
                                               Locale::GetString("String_join_error"));
}

}  // namespace

void CRUXRunStart::OpenForLeague(CRUXSubMeniu& from, int tier) {
    ShowFromLeft(&from, false, AnimationTypes::RectTransform);
    SetMenuData({CruxTier::minNumberOfHeroes, CruxTier::MinStars(tier)});
}

void CRUXRunStart::SetMenuData(ChooseHeroesData data) {
    leagueData = data;
    ShowMapBars(false);
    MapManager::instance()->DisableControls(false);
    currency->SetText(std::to_string(InventoryManager::generalInventory().Item(ItemIds::kCruxTicket)));
    // The page can be set up again while the old loop still runs; stopping it keeps a single loop
    // writing the texts.
    freeStatusRoutine.Stop();
    freeStatusRoutine = StartRoutine(RefreshFreeStatus());
    {
        // Until the player has joined, the tournament's heroes are those of some earlier week.
        using enum HeroGameModeEnum;
        // The mode lasts until the closing brace, so that the listing and the refill both see the
        // same set of heroes.
        const HeroGameModeHelper::Scope mode(CruxManager::instance()->IsJoined() ? eCrux : eMain);
        ShowContent();
        RefillLastTeam();
    }
    // Also refreshes the button when no hero was refilled and so nothing else has done it.
    SetStarting(false);
    FTUEManager::instance()->CruxFTUEChooseHeroesOpen();
}

void CRUXRunStart::OnDisable() {
    CRUXSubMeniu::OnDisable();
    ShowMapBars(true);
}

void CRUXRunStart::RefillLastTeam() {
    for (int slot = 0; slot < leagueData.numberOfHeroes; ++slot) {
        const std::string id = CruxManager::instance()->GetSavedSlotHero(static_cast<CruxManager::HeroSlotEnum>(slot));
        HeroData* hero = HeroesManager::FindHero(id);
        // Selecting a hero who is already in the team would take them out again. With saved heroes
        // A, B and A, the third slot is skipped and stays empty, as it does when the saved id
        // finds no hero.
        if (!hero || Team().Contains(id)) continue;
        // SelectedHero fills the current slot, so the slot has to be set first for heroes to
        // return to their old places.
        ChangeCurrentSlot(slot);
        SelectedHero(*hero);
    }
}

void CRUXRunStart::Deselect(int slot) {
    if (!startingCrux) ClearSlot(slot);
}

bool CRUXRunStart::CanMissionStart() const {
    // Empty slots can be entries too: a team of "a", "" and "b" has the right count for three
    // heroes but still may not start.
    return Team().count() == leagueData.numberOfHeroes && !Team().Contains("");
}

void CRUXRunStart::RefreshStartButton() {
    startButton->SetInteractable(CanMissionStart() && !startingCrux);
}

void CRUXRunStart::SetStarting(bool starting) {
    startingCrux = starting;
    RefreshStartButton();
}

Routine CRUXRunStart::RefreshFreeStatus() {
    while (true) {
        // No value means that a free run is ready now. The loop has no end of its own and checks
        // again each second, so the display changes over without the page being reopened.
        const std::optional<std::string> wait = CruxManager::instance()->RemainingUntilNextFree();
        freeParentRef->SetActive(!wait);
        nextParentRef->SetActive(wait.has_value());
        if (wait) nextFreeTextRef->SetText(Locale::GetString("String_Next_Free_In") + "<color=yellow>: " + *wait);
        co_await Seconds(1);
    }
}

void CRUXRunStart::OnStartButtonPressed() {
    if (!CanMissionStart() || startingCrux) return;
    if (!IsConnected()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    // Before the join, whose new save has no free run in its first second.
    const RushType price = Crux::GetRushRoundPrice();
    // A free run or a ticket is used without asking; premium currency needs the player's consent
    // in a popup.
    if (price == RushType::Sugarloafs) return OfferPremiumRun();
    StartRoutine(JoinTournamentAndLaunchCrux(price));
}

void CRUXRunStart::OfferPremiumRun() {
    const int price = GameVars::CruxTicketPrice();
    const std::string question =
        Locale::GetString("String_Use_Second_Currency", Locale::GetString(ItemIds::kCruxTicket), price,
                          InventoryManager::generalInventory().Item(ItemIds::kSugarloaf));
    const auto popup =
        PopupReferences::instance()->ShowOtherCurrencyPopup(Locale::GetString("String_no_tickets"), question, {});
    popup->SetButtonPriceData(Locale::GetString("String_Buy"), std::to_string(price),
                              SpriteManager::instance()->GetGeneralItemSprite(ItemIds::kSugarloaf));
    popup->HideDescriptionNeedMore();
    popup->buyWithCurrency->AddListener(this, [this, popup] {
        popup->DisableObject();
        BuyPremiumRun();
    });
}

void CRUXRunStart::BuyPremiumRun() {
    // The week may have ended under the popup.
    if (!IsContentActive()) return;
    // Checked before joining, so that a player who cannot afford the run gets the matching popup
    // at once.
    if (!Crux::CanPayForRound(RushType::Sugarloafs)) return CRUXMenu::instance()->ShowNotEnoughSugarloafsPopup();
    StartRoutine(JoinTournamentAndLaunchCrux(RushType::Sugarloafs));
}

Routine CRUXRunStart::JoinTournamentAndLaunchCrux(RushType price) {
    SetStarting(true);
    if (co_await Join()) {
        // The connection may have dropped during the join. Nothing has been paid yet, so giving up
        // here leaves the player joined but costs nothing.
        if (co_await Spinners::WaitOrCancel(IsConnected)) Launch(price);
    }
    // Reached after success, failure and cancel alike, so the button does not stay locked.
    SetStarting(false);
}

Task<bool> CRUXRunStart::Join() {
    const Ref<CruxManager> crux = CruxManager::instance();
    const Ref<CRUXMenu> hub = CRUXMenu::instance();
    const RoutineHandle joining = crux->StartRoutine(crux->JoinTournament(hub->selectedTier));
    // The join runs on the manager, so ending the wait does not end it; it has to be stopped by
    // hand. The player chose to cancel, so no error is shown.
    if (!co_await Spinners::WaitOrCancel([joining] { return joining.IsDone(); })) {
        joining.Stop();
        co_return false;
    }
    // A finished routine does not mean that the join succeeded, so the manager's state decides.
    if (!crux->IsJoined()) {
        TellJoinFailed();
        co_return false;
    }
    // An earlier try may have reached the server, for another league.
    hub->selectedTier = crux->GetJoinedTier();
    co_return true;
}

void CRUXRunStart::Launch(RushType price) {
    CRUXMenu& hub = *CRUXMenu::instance();
    Crux::CruxInfo* league = CruxManager::FindLeague(hub.selectedTier);
    Mission* mission = league ? MissionManager::FindMission(league->missionId) : nullptr;
    // The order matters: without a league or mission the payment is not attempted, so nothing is
    // taken for a battle that cannot open.
    if (!mission || !Crux::PayForRound(price)) return TellJoinFailed();

    CruxManager::instance()->AwaitStartOfRun(price);
    // StartMission receives just the mission's id, so the team must be stored in the mission
    // beforehand.
    mission->heroesInMission() = Team();
    FTUEManager::instance()->CruxFTUEMissionStarted();
    LevelManager::instance()->StartMission(league->missionId);
    GlobalCallbacks::OnCruxStarted.NotifyAction(league);
    MapManager::instance()->HideMap();
    hub.CloseMenu();
}

void CRUXRunStart::OnShowInfo() {
    CRUXMenu::instance()->progressMenu->ShowHowGameWorks();
}

void CRUXRunStart::OnShowTicketTooltip() {
    TooltipManager::gameplayInstance()->ShowTooltip(Locale::GetString("String_Item_024_CruX3_Ticket_desc"),
                                                    Locale::GetString(ItemIds::kCruxTicket),
                                                    currency->transform().position());
}
