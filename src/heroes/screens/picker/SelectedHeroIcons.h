#pragma once

#include "engine/scene/Component.h"

class HeroData;
class Label;
class SelectedHeroItem;

// A picker's row of slots, with the squad's total power and the warning that it is too low.
class SelectedHeroIcons : public Component {
public:
    static constexpr int kNoSlot = -1;

    // Shows that many empty slots. `deselect` is told the slot whose remove button was tapped.
    virtual void ShowContent(int numberOfHeroes, Delegate<void(int)> deselect);
    virtual void ChangeCurrentSlot(int nextSlot);
    // Fills the current slot, or empties the one that the hero is in.
    virtual void SelectedHero(HeroData& hero);
    virtual void DeselectHero(int slot);
    int64_t RecalculateTotalPower();
    void PlayRedOutline(bool shown) { redOutlineObject->SetActive(shown); }
    void ShowRequieredPower(bool show, int64_t power);
    // For the current slot only.
    void DisableShowInventory();

    FIELDS(totalPower, powerRequiered, redOutlineObject, heroSlotParents, heroSlots)

    List<Ref<SelectedHeroItem>> heroSlots;
    // By slot; "" for an empty one.
    List<std::string> heroesInMission;
    // The next to be filled.
    int currentSlot = kNoSlot;
    int numberOfHeroes = 0;

private:
    void ChooseLayout();
    int NextEmptySlot() const;

    Ref<Label> totalPower;
    Ref<Label> powerRequiered;
    Ref<GameObject> redOutlineObject;
    // Entry k holds the slots for k + 1 heroes as its children.
    List<Ref<GameObject>> heroSlotParents;
};
