#pragma once

#include <memory>

#include "heroes/screens/equip/EquipScreen.h"

class Button;
class HeroChooseItem;
class HeroItem;
class Label;
class TrinketInstance;
class TrinketItem;
class WeaponItem;

// Gives one weapon or trinket to a hero, picked from those who may carry it. Beside the item it shows what that would
// replace, or the hero himself when his slot is empty.
class EquipOnHero : public EquipScreen {
public:
    NESTED_ENUM(SortKey, Power, Rarity, Stars);

    void ShowContent(WeaponData& weapon, bool inBattle);
    void ShowContent(TrinketInstance& trinket, bool inBattle);
    void Sort();
    // A card calls one of the last two with what the hero's slot holds, and then the first if that is nothing.
    void SelectedHero(HeroData& data);
    void SelectedWeapon(HeroData& data, WeaponData* wp);
    void SelectedTrinket(HeroData& data, TrinketInstance* ti);
    // Whichever kind the item is.
    void EquipWeapon();
    // The pages that these open lie behind this screen, so it closes.
    void ShowHeldItem();
    void ShowPickedHero();

    DERIVED_FIELDS(EquipScreen, heroListContent, sortText, weaponItem, trinketItem, newWeaponItem, newTrinketItem,
                   equipHeroItem, equipButton)

private:
    void OpenForItem(bool inBattle);
    void ShowHeroes();
    List<HeroData*> SortedCandidates() const;
    void FillCard(HeroChooseItem& card, HeroData& hero) const;
    void Pick(HeroData& hero, bool slotIsEmpty);

    Ref<GameObject> heroListContent;
    Ref<Label> sortText;
    Ref<WeaponItem> weaponItem, newWeaponItem;
    Ref<TrinketItem> trinketItem, newTrinketItem;
    Ref<HeroItem> equipHeroItem;
    Ref<Button> equipButton;

    SortKey sortingBy = SortKey::Power;
    // Exactly one is set.
    std::shared_ptr<WeaponData> weaponInstance;
    std::shared_ptr<TrinketInstance> trinketInstance;
    Ref<HeroData> selectedHeroData;
};
