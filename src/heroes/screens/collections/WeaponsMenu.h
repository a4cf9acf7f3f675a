/*
 * Declares the weapon list as a GearCollection, with overrides for its tab, refund, filters and
 * cards.
 */
#pragma once

#include "heroes/gear/WeaponData.h"
#include "heroes/screens/collections/GearCollection.h"

// The gear tab's list of weapons.
class WeaponsMenu : public GearCollection<WeaponsMenu, WeaponData> {
public:
    // The weapon page walks this list for its neighbours, so its arrows follow the filters and
    // order in use here.
    const Items& currentWeaponData() const { return listed(); }

private:
    MainMenuButton tab() const override { return MainMenuButton::Weapons; }
    RewardType refundType() const override { return RewardType::Scrap; }
    void SetSquadsPerkDropdown() override;
    void SetClassTypeDropdown() override;
    Items ListItems() const override;
    GearItemCard& FillCard(GameObject& cell, WeaponData& item) override;
    ItemCounts RefundOf(const WeaponData& item) const override;
    void Scrap(WeaponData& item) override;
};
