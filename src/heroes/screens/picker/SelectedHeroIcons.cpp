/*
 * Keeps the squad being chosen and draws it as a row of slots with its total power.
 * heroesInMission and heroSlots share their indices, and currentSlot marks where the next hero
 * goes, or is kNoSlot when the row is full. Adding or removing a hero updates the id and the slot
 * together, moves the mark and recalculates the power. ShowContent must run first, as it sizes the
 * squad and picks the slots.
 */
#include "heroes/screens/picker/SelectedHeroIcons.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/screens/picker/SelectedHeroItem.h"
#include "tutorial/FTUEManager.h"

REGISTER_COMPONENT(SelectedHeroIcons)

void SelectedHeroIcons::ShowContent(int slotCount, Delegate<void(int)> deselect) {
    numberOfHeroes = slotCount;
    PlayRedOutline(false);
    ShowRequieredPower(false, 0);
    heroesInMission.assign(slotCount, "");
    // Has to come before the loop, because it replaces heroSlots with those of the chosen layout.
    if (!heroSlotParents.empty()) ChooseLayout();
    for (int index = 0; index < heroSlots.count(); ++index) {
        SelectedHeroItem& slot = *heroSlots[index];
        slot.gameObject().SetActive(index < slotCount);
        slot.SetHero(nullptr);
        slot.SetDeselectFunction(deselect, index);
        slot.DeselectSlot();
    }
    currentSlot = 0;
    heroSlots[currentSlot]->SelectSlot();
    RecalculateTotalPower();
}

void SelectedHeroIcons::ChooseLayout() {
    // Layouts are ordered by size from one hero up, so three heroes use heroSlotParents[2]. The
    // count must be at least 1 and no more than the number of layouts.
    const GameObject* chosen = heroSlotParents[numberOfHeroes - 1];
    for (GameObject* layout : heroSlotParents) layout->SetActive(layout == chosen);
    heroSlots.clear();
    for (const GameObject* child : chosen->children()) heroSlots.push_back(child->GetComponent<SelectedHeroItem>());
}

void SelectedHeroIcons::SelectedHero(HeroData& hero) {
    // Tested before the check for a full row, so that tapping a chosen hero still takes them out
    // when no slot is free.
    if (const int slot = heroesInMission.IndexOf(hero.id()); slot >= 0) return DeselectHero(slot);
    if (currentSlot == kNoSlot) return;
    heroesInMission[currentSlot] = hero.id();
    heroSlots[currentSlot]->SetHero(&hero);
    ChangeCurrentSlot(NextEmptySlot());
    RecalculateTotalPower();
}

int SelectedHeroIcons::NextEmptySlot() const {
    // Searches onward from the current slot and wraps round. With four slots and slot 2 just
    // filled, it tries 3, 0 and 1. With a single slot there is nothing to try.
    for (int step = 1; step < numberOfHeroes; ++step) {
        const int slot = (currentSlot + step) % numberOfHeroes;
        if (heroesInMission[slot].empty()) return slot;
    }
    return kNoSlot;
}

void SelectedHeroIcons::DeselectHero(int slot) {
    heroesInMission[slot].clear();
    heroSlots[slot]->SetHero(nullptr);
    // The freed slot becomes the current one, so the next hero chosen takes that place.
    ChangeCurrentSlot(slot);
    RecalculateTotalPower();
}

void SelectedHeroIcons::ChangeCurrentSlot(int nextSlot) {
    if (currentSlot != kNoSlot) heroSlots[currentSlot]->DeselectSlot();
    currentSlot = nextSlot;
    if (currentSlot != kNoSlot) heroSlots[currentSlot]->SelectSlot();
    FTUEManager::instance()->NewMissionScreenShownOrUpdated();
}

int64_t SelectedHeroIcons::RecalculateTotalPower() {
    int64_t power = 0;
    for (const std::string& heroId : heroesInMission) {
        // A free slot matches no hero and adds nothing.
        if (const HeroData* hero = HeroesManager::FindHero(heroId)) power += hero->GetHeroPower();
    }
    totalPower->SetText(std::to_string(power));
    return power;
}

void SelectedHeroIcons::ShowRequieredPower(bool show, int64_t power) {
    powerRequiered->gameObject().SetActive(show);
    if (show) powerRequiered->SetText(fmt::format("{} {}", Locale::GetString("String_Required"), power));
}

void SelectedHeroIcons::DisableShowInventory() {
    if (currentSlot != kNoSlot) heroSlots[currentSlot]->DisableShowInventory();
}
