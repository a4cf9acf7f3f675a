/*
 * Holds what the screens for one slot share: fitting the grid to its width, scrolling it back to
 * the top after a refill, and reporting changes to the hero tab. OpenFor stores the hero and his
 * tab for the later steps.
 */
#include "heroes/screens/equip/GearSlotScreen.h"

#include "engine/scene/RectTransform.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/collections/GearDetailsMenu.h"
#include "heroes/screens/collections/ItemFilter.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/page/HeroTabMenu.h"

void GearSlotScreen::OpenFor(HeroData& hero, bool inBattle) {
    Open(inBattle);
    CalculateGrid();
    heroData = &hero;
    currentHeroTab = (inBattle ? HeroMenu::gameplayInstance() : HeroMenu::mapInstance())->HeroTab;
    changeWeaponButton->SetInteractable(false);
}

void GearSlotScreen::OnRectChanged() {
    // No hero is set before the first opening, and OpenFor() works out the grid itself.
    if (heroData) CalculateGrid();
}

void GearSlotScreen::CalculateGrid() {
    // A cell of 100 with a spacing of 10 takes 110, so a width of 450 gives 4 columns. A narrower
    // grid than one cell still gets 1.
    const float step = gridLayout->cellSize().x + std::abs(gridLayout->spacing().x);
    gridLayout->SetColumns(std::max(1, Math::TruncateToInt(gridLayout->rectTransform().size().x / step)));
}

void GearSlotScreen::FinishGrid(int itemCount) {
    itemFilter->ShowNoContent(itemCount == 0);
    StartRoutine(ResetPosition());
}

// The grid has its new height only in the next frame.
Routine GearSlotScreen::ResetPosition() {
    co_await NextFrame();
    scroll->SetVerticalPosition(1);
}

// An empty slot leads here without the page, whose closing would otherwise play the changes.
void GearSlotScreen::ReturnToHero(GearDetailsMenu& page, bool redrawPreview) {
    HideContent();
    page.HideContent();
    if (!currentHeroTab) return;
    currentHeroTab->Refresh(redrawPreview);
    currentHeroTab->ShowItemsValuesChanged();
}

void GearSlotScreen::RecordChange(const std::string& category, const GVNumber& before, const GVNumber& after) {
    if (!currentHeroTab) return;
    // The tab gets a size and a direction, so the size is never below zero: 300 to 200 is 100, not
    // positive. No change counts as positive.
    const bool positive = after >= before;
    currentHeroTab->SetItemValueChanged(category, positive ? after - before : before - after, positive);
}
