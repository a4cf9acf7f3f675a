/*
 * Fits the gear details page to a single trinket. GearDetailsMenu runs the page, and the private
 * overrides here answer for the trinket: what it is, how it looks, what it refunds and which
 * pieces lie beside it. They share the `trinket` pointer.
 */
#pragma once

#include "heroes/screens/collections/GearDetailsMenu.h"

// The page of one owned trinket.
class TrinketDetailsMenu : public GearDetailsMenu {
public:
    void ShowContent(TrinketInstance& data, bool inBattle, bool fromHeroMenu, bool showNavigationArrows);
    void SetupTrinketLock() { DrawLock(); }
    void TrinketEquipped(TrinketInstance*);

    void UpgradeTrinket();
    void EvolveTrinket();
    // Takes it off when a hero holds it.
    void ShowEquipMenu();
    void LockTrinket() { ToggleLock(); }
    void ChangeTrinket();

    DERIVED_FIELDS(GearDetailsMenu, rarityDetail)

    std::shared_ptr<TrinketInstance> trinket;

private:
    void OnEnable() override;
    void OnDisable() override;

    GearItem* item() const override;
    // Dereferences the pointer, so a trinket has to be set before the look is asked for.
    GearLook look() const override { return GearLook(*trinket); }
    ItemCounts GetRefund() const override;
    bool IsBetterAvailable() const override;
    void DrawDetails() override;
    List<GearItem*> Siblings() const override;
    void TurnTo(GearItem& piece) override;
    void Scrap() override;
    void OnClosed() override;

    GVNumber HealthGain() const;

    Ref<GameObject> rarityDetail;
};
