/*
 * Lets the player pick a team from two grids, one for unlocked heroes with enough stars and one
 * for those without. Opening the page rebuilds the cards and slots; the base class then refills
 * the last team through ChangeCurrentSlot and SelectedHero. The slots hold the team itself, and
 * the cards only mirror it, so each change to a slot is followed by OnTeamChanged, which updates
 * the cards and the start button.
 */
#include "liveops/tournament/screens/team/CRUXChooseHeroesMenu.h"

#include "core/locale/Locale.h"
#include "engine/render/Screen.h"
#include "engine/text/Label.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/picker/HeroChooseItem.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"

REGISTER_COMPONENT(CRUXChooseHeroesMenu)

void CRUXChooseHeroesMenu::OnCreate() {
    constexpr float kWideScreen = 1.333f, kTallScreen = 1.99f;
    constexpr int kWideColumns = 5, kTallColumns = 3;
    // Height over width: 1000 by 1200 gives 1.2 and five columns, 1080 by 2400 gives 2.22 and
    // three. Shapes in between keep the column count the grids already have.
    const float shape = Screen::size().y / Screen::size().x;
    for (GridLayout* grid : {eligibleContent.get(), notEligibleContent.get()}) {
        if (shape < kWideScreen) grid->SetColumns(kWideColumns);
        if (shape > kTallScreen) grid->SetColumns(kTallColumns);
    }
}

void CRUXChooseHeroesMenu::ShowContent() {
    FillGrids();
    heroSlots->ShowContent(leagueData.numberOfHeroes, {this, &CRUXRunStart::Deselect});
    ShowOrder();
    StartRoutine(ScrollToTop());
}

void CRUXChooseHeroesMenu::FillGrids() {
    // The list is emptied before the new cards are added, as the counts below and OnTeamChanged
    // must not meet cards that are being destroyed.
    for (HeroChooseItem* card : std::exchange(cards, {})) Destroy(card->gameObject());
    int eligible = 0;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (!hero->IsHeroUnlocked(true)) continue;
        const bool fits = hero->stars() >= leagueData.minStars;
        HeroChooseItem& card = AddCard(fits ? *eligibleContent : *notEligibleContent);
        card.SetData(*hero, false, false);
        card.DisableShowInventory();
        if (fits) {
            ++eligible;
            card.button->AddListener(this, [this, chosen = card.data] { SelectedHero(*chosen); });
        } else {
            card.Lock("");
        }
    }
    // Up to here the list holds one card for each unlocked hero, so what is not eligible is the
    // rest. The blanks must come after this count.
    for (int left = CountEmptyCards(eligible, cards.count() - eligible); left > 0; --left)
        AddCard(*notEligibleContent).SetEmpty();
    noEligible->SetActive(eligible == 0);
}

int CRUXChooseHeroesMenu::CountEmptyCards(int eligible, int notEligible) {
    constexpr int kRow = 4, kFewestCards = 12;
    // A started first row counts as a full one, since its empty places take up the same height.
    // With 5 eligible and 3 not, the second grid grows from 3 to 8, the first multiple of 4 that
    // brings the page to 12, so 5 blanks are returned.
    const int above = eligible == 0 ? 0 : std::max(eligible, kRow);
    int total = notEligible;
    while (total % kRow != 0 || above + total < kFewestCards) ++total;
    return total - notEligible;
}

HeroChooseItem& CRUXChooseHeroesMenu::AddCard(GridLayout& grid) {
    cards.push_back(Instantiate(*cardTemplate, &grid.gameObject())->GetComponent<HeroChooseItem>());
    return *cards.back();
}

void CRUXChooseHeroesMenu::ShowOrder() {
    for (GameObject* markers : heroOrder->children())
        markers->SetActive(markers->name() == std::to_string(leagueData.numberOfHeroes));
    // For a team of two the front and back captions trade places; other sizes keep the usual
    // order.
    const bool swapped = leagueData.numberOfHeroes == 2;
    frontText->SetText(Locale::GetString(swapped ? "String_Back" : "String_Front"));
    backText->SetText(Locale::GetString(swapped ? "String_Front" : "String_Back"));
}

Routine CRUXChooseHeroesMenu::ScrollToTop() {
    // The old cards go at the end of this frame, and the grids have their new size in the next.
    co_await NextFrame();
    co_await NextFrame();
    lists->SetVerticalPosition(1);
}

void CRUXChooseHeroesMenu::SelectedHero(HeroData& hero) {
    heroSlots->SelectedHero(hero);
    OnTeamChanged();
}

void CRUXChooseHeroesMenu::ChangeCurrentSlot(int slot) {
    heroSlots->ChangeCurrentSlot(slot);
}

void CRUXChooseHeroesMenu::ClearSlot(int slot) {
    heroSlots->DeselectHero(slot);
    OnTeamChanged();
}

const List<std::string>& CRUXChooseHeroesMenu::Team() const {
    return heroSlots->heroesInMission;
}

void CRUXChooseHeroesMenu::OnTeamChanged() {
    // Blank cards carry no hero, so the data is tested before its id is read.
    for (HeroChooseItem* card : cards) card->SelectHero(card->data && Team().Contains(card->data->id()));
    RefreshStartButton();
}
