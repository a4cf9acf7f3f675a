#pragma once

#include "liveops/tournament/screens/team/CRUXRunStart.h"

class CRUXSmallUpgradeItem;
class HeroSelectionHeroesList;
class SelectedHeroIcons;

// Where the team of a run is picked, from the list and with the slots that every picker has.
class CRUXHeroSelectionScreen : public CRUXRunStart {
public:
    void SelectedHero(HeroData& hero) override;

    DERIVED_FIELDS(CRUXRunStart, selectedHeroIcons, heroesList, upgradeItems)

    List<Ref<CRUXSmallUpgradeItem>> upgradeItems;

private:
    void ShowContent() override;
    void ChangeCurrentSlot(int slot) override;
    void ClearSlot(int slot) override;
    const List<std::string>& Team() const override;
    void OnTeamChanged();

    Ref<SelectedHeroIcons> selectedHeroIcons;
    Ref<HeroSelectionHeroesList> heroesList;
};
