/*
 * Declares the trinket list as a GearCollection, which the private overrides tell what to list,
 * how to fill a card and what scrapping does.
 */
#pragma once

#include "heroes/gear/TrinketInstance.h"
#include "heroes/screens/collections/GearCollection.h"

// The gear tab's list of trinkets.
class TrinketsMenu : public GearCollection<TrinketsMenu, TrinketInstance> {
public:
    const Items& currentTrinketData() const { return listed(); }

private:
    MainMenuButton tab() const override { return MainMenuButton::Trinkets; }
    // The weapon list names another type here, RewardType::Scrap.
    RewardType refundType() const override { return RewardType::TinFoil; }
    void SetSquadsPerkDropdown() override;
    void SetClassTypeDropdown() override;
    Items ListItems() const override;
    GearItemCard& FillCard(GameObject& cell, TrinketInstance& item) override;
    ItemCounts RefundOf(const TrinketInstance& item) const override;
    void Scrap(TrinketInstance& item) override;
};
