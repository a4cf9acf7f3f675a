/*
 * Runs what both picker screens share, from opening through squad changes to closing. A screen
 * calls Open with its entry terms, which fills the roster, the slots and the list of conditions. A
 * tap on a hero or a slot then changes the squad in selectedHeroIcons first, and the ticks in the
 * roster and the state of the start button are derived from it. Subscribe and Unsubscribe work as
 * a pair, one on opening and one on closing.
 */
#include "heroes/screens/picker/HeroPicker.h"

#include <ranges>

#include "core/enums/GameMode.h"
#include "core/events/GlobalCallbacks.h"
#include "engine/text/Label.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/screens/graph/RaidGraphMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/screens/picker/HeroSelectionScreen.h"
#include "heroes/screens/picker/MineHeroSelectionScreen.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionConditions.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueType.h"
#include "ui/popups/EventListeners.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

namespace {

constexpr Color kStartLabelReady = Color::FromRgb(0x534900);
constexpr Color kStartLabelWaiting = Color::FromRgb(0x434343);

// A player with no stored step for this tutorial counts as being past it, so the picker may close.
bool TutorialHoldsPickerOpen() {
    const FTUE_Step step =
        FTUEManager::instance()->ftueProgess().ValueOr(FtueType::HeroSummonTutorial, FTUE_Step::endSummonTutorial);
    return step == FTUE_Step::summonHero || step == FTUE_Step::startMission;
}

}  // namespace

HeroPicker* HeroPicker::OnScreen() {
    for (HeroPicker* picker :
         std::initializer_list<HeroPicker*>{MineHeroSelectionScreen::instance(), HeroSelectionScreen::instance()}) {
        if (picker && picker->IsContentActive()) return picker;
    }
    return nullptr;
}

void HeroPicker::Open(std::string id, std::string_view place, EntryTerms entryTerms) {
    missionId = std::move(id);
    terms = std::move(entryTerms);
    // The same picker serves one mission after another. Names left from the last one would
    // otherwise be demanded of this squad too.
    heroesEligibileName.clear();
    for (const std::string& requirement : std::views::reverse(terms.requirements)) {
        if (HeroSelectionHeroesList::NamesHero(requirement)) heroesEligibileName.push_back(requirement);
    }
    // Tested before the content is switched on. Opening an already open picker must not register
    // the callbacks a second time, since HideContent removes them once.
    if (!IsContentActive()) Subscribe();
    content->SetActive(true);
    MissionActions::ShowBarsOfMap(false);
    if (RaidGraphMenu::exists()) RaidGraphMenu::instance()->SetCovered(true);
    MapManager::instance()->DisableControls(false);

    title->SetText(place);
    ListHeroes();
    selectedHeroIcons->ShowContent(terms.numberOfHeroes, {this, &HeroPicker::Deselect});
    missionConditions->ShowConditions(terms.requirements, terms.minStars, terms.minPower, terms.numberOfHeroes);
    closeButton->SetActionCallback({this, &HeroPicker::HideContent});
    // Comes last because the start check reads the slots just emptied and draws its outlines on
    // the conditions just shown.
    OnSquadChanged();
}

void HeroPicker::HideContent() {
    // A second call does nothing, so the callbacks are not removed twice and a raid node is not
    // closed twice.
    if (!IsContentActive() || TutorialHoldsPickerOpen()) return;
    // A tower or a raid may end while the player looks at a hero.
    if (HeroMenu::mapInstance()->IsContentActive()) HeroMenu::mapInstance()->HideContent();
    content->SetActive(false);
    // With a tower on screen the player returns to the tower and not to the map, so the map's
    // controls and bars stay off.
    if (!TowersManager::instance()->IsTowerOnScreen()) {
        MapManager::instance()->EnableControls();
        MissionActions::ShowBarsOfMap(true);
    }
    if (RaidGraphMenu::exists()) RaidGraphMenu::instance()->SetCovered(false);
    Unsubscribe();
    if (terms.gameMode == GameMode::Raid) OnRaidNodeClosed();
}

void HeroPicker::Subscribe() {
    GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
    GlobalCallbacks::OnHeroMenuClosed.Register({this, &HeroPicker::RefreshScreenInfo});
    GuildsRaidsManager::instance()->OnHeroCooldownDone.Add(this, &HeroPicker::RefreshHeroList);
    EventListeners::instance()->RegisterBackButtonListener({this, &HeroPicker::OnBackPressed});
}

void HeroPicker::Unsubscribe() {
    RemoveBackAction();
    GuildsRaidsManager::instance()->OnHeroCooldownDone.Remove(this, &HeroPicker::RefreshHeroList);
    GlobalCallbacks::OnHeroMenuClosed.Unregister({this, &HeroPicker::RefreshScreenInfo});
    GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
}

void HeroPicker::RemoveBackAction() {
    EventListeners::instance()->RemoveBackButtonListener({this, &HeroPicker::OnBackPressed});
}

void HeroPicker::OnRaidNodeClosed() {
    StartRoutine(GuildsRaidsManager::instance()->IsDataConsistentOnServer());
}

void HeroPicker::SelectedHero(HeroData& hero) {
    // The squad has to change first, because both the ticks and the start check read it.
    selectedHeroIcons->SelectedHero(hero);
    TickChosenHeroes();
    OnSquadChanged();
}

void HeroPicker::Deselect(int slot) {
    selectedHeroIcons->DeselectHero(slot);
    TickChosenHeroes();
    OnSquadChanged();
}

// Runs when the hero page closes. The hero may have changed there, so the cards are rebuilt and
// the squad is checked again, while the slots keep their heroes.
void HeroPicker::RefreshScreenInfo() {
    RefreshHeroList();
    OnSquadChanged();
}

// Listing hands out every card unticked, so the ticks must be put back afterwards.
void HeroPicker::RefreshHeroList() {
    ListHeroes();
    TickChosenHeroes();
}

void HeroPicker::ListHeroes() {
    // The two flags keep busy heroes and heroes not yet unlocked among the eligible ones, where a
    // lock on the card tells why they can't go.
    heroesList->ShowContent(terms.requirements, terms.minStars, true, false, terms.gameMode);
}

void HeroPicker::TickChosenHeroes() {
    heroesList->RefreshHeroes(selectedHeroIcons->heroesInMission);
}

void HeroPicker::RefreshStartButton() {
    const bool ready = CanMissionStart();
    startButton->SetInteractable(ready);
    startButtonText->SetColor(ready ? kStartLabelReady : kStartLabelWaiting);
}

// Clears the old outlines, then checks in order: all slots filled, all named heroes present,
// enough power. The first check that fails decides what is outlined, so a missing hero hides a
// lack of power. With a minimum of 500, a full squad of 450 is refused and shown the required
// power, and one of exactly 500 may start.
bool HeroPicker::CanMissionStart() {
    const List<std::string>& squad = selectedHeroIcons->heroesInMission;
    const int64_t power = selectedHeroIcons->RecalculateTotalPower();
    missionConditions->StopPlayingRedOutline();
    ShowPowerShortfall(false);
    // A squad with a free slot is refused without any outline, since the player is still choosing.
    if (squad.Contains("")) return false;

    List<std::string> missing = heroesEligibileName;
    missing.RemoveIf([&](const std::string& heroId) { return squad.Contains(heroId); });
    for (const std::string& heroId : missing)
        missionConditions->StartPlayingRedOutline(MissionConditionType::HeroName, heroId);
    if (!missing.empty()) return false;
    if (power >= terms.minPower) return true;

    missionConditions->StartPlayingRedOutline(MissionConditionType::MinPower, "");
    ShowPowerShortfall(true);
    return false;
}

void HeroPicker::ShowPowerShortfall(bool shown) {
    selectedHeroIcons->PlayRedOutline(shown);
    selectedHeroIcons->ShowRequieredPower(shown, terms.minPower);
}
