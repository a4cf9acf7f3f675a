/*
 * Picks a run's team with the shared hero list and slot icons. The slots hold the team; after a
 * hero is placed or removed, OnTeamChanged passes it to the list and has the base class check the
 * start button again.
 */
#include "liveops/tournament/screens/team/CRUXHeroSelectionScreen.h"

#include "core/enums/GameMode.h"
#include "heroes/screens/picker/HeroSelectionHeroesList.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "liveops/tournament/screens/upgrades/CRUXUpgradeElement.h"

REGISTER_COMPONENT(CRUXHeroSelectionScreen)

void CRUXHeroSelectionScreen::ShowContent() {
    heroesList->ShowContent({}, leagueData.minStars, false, true, GameMode::Crux);
    // Taps on a slot go through the base's Deselect, which ignores them while a run is starting
    // and otherwise comes back to ClearSlot.
    selectedHeroIcons->ShowContent(leagueData.numberOfHeroes, {this, &CRUXRunStart::Deselect});
}

void CRUXHeroSelectionScreen::SelectedHero(HeroData& hero) {
    selectedHeroIcons->DisableShowInventory();
    selectedHeroIcons->SelectedHero(hero);
    OnTeamChanged();
}

void CRUXHeroSelectionScreen::ChangeCurrentSlot(int slot) {
    selectedHeroIcons->ChangeCurrentSlot(slot);
}

void CRUXHeroSelectionScreen::ClearSlot(int slot) {
    selectedHeroIcons->DeselectHero(slot);
    OnTeamChanged();
}

const List<std::string>& CRUXHeroSelectionScreen::Team() const {
    return selectedHeroIcons->heroesInMission;
}

void CRUXHeroSelectionScreen::OnTeamChanged() {
    heroesList->RefreshHeroes(Team());
    RefreshStartButton();
}
