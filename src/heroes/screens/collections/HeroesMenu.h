#pragma once

#include "heroes/screens/collections/CollectionItemsGeneric.h"

class HeroData;

// The heroes tab: the whole roster as cards, those owned first. The hero's page steps through the list shown here.
class HeroesMenu : public CollectionItemsGeneric<HeroesMenu> {
public:
    // Closes it when it is open, as a second tap on its tab does.
    void ShowContent() override;
    void HideContent() override;
    void HideContentTemporary() override;

    // Shows the power of the heroes listed.
    void CalculatePower();
    int GetDisplayedElementLength() const { return currentHeroData.count(); }
    HeroData* GetHeroData(int index) const { return currentHeroData[index]; }

    int numberOfCells() override { return currentHeroData.count(); }
    void cellSetup(int index, GameObject& cell) override;

    DERIVED_FIELDS(CollectionItemsGeneric<HeroesMenu>, heroesGrid)

private:
    void OnEnable() override;
    void OnDisable() override;

    int maxStars() const override;
    void SetSquadsPerkDropdown() override;
    void SetClassTypeDropdown() override;
    void SortItems() override;

    Ref<PooledGrid> heroesGrid;
    List<HeroData*> currentHeroData;
};
