#pragma once

#include "liveops/tournament/screens/team/CRUXRunStart.h"

class GridLayout;
class HeroChooseItem;
class ScrollView;
class SelectedHeroIcons;

// The older way to pick a team, from two grids of its own. The hub does not open it.
class CRUXChooseHeroesMenu : public CRUXRunStart {
public:
    void SelectedHero(HeroData& hero) override;
    // How many blank cards close the second grid, so that it ends on a full row and the page is not bare.
    static int CountEmptyCards(int eligible, int notEligible);

    DERIVED_FIELDS(CRUXRunStart, eligibleContent, notEligibleContent, cardTemplate, lists, noEligible, heroSlots,
                   heroOrder, frontText, backText)

private:
    void OnCreate() override;
    void ShowContent() override;
    void ChangeCurrentSlot(int slot) override;
    void ClearSlot(int slot) override;
    const List<std::string>& Team() const override;

    void FillGrids();
    HeroChooseItem& AddCard(GridLayout& grid);
    void ShowOrder();
    void OnTeamChanged();
    Routine ScrollToTop();

    Ref<GridLayout> eligibleContent, notEligibleContent;
    Ref<GameObject> cardTemplate, noEligible;
    Ref<ScrollView> lists;
    Ref<SelectedHeroIcons> heroSlots;
    // Its children are named after a size of team, and hold the markers of where each hero will stand.
    Ref<GameObject> heroOrder;
    Ref<Label> frontText, backText;
    List<Ref<HeroChooseItem>> cards;
};
