#pragma once

#include "heroes/screens/collections/GearDetailsMenu.h"

class Weapon;

// The page of one owned weapon.
class WeaponDetailsMenu : public GearDetailsMenu {
public:
    void ShowContent(WeaponData& weapon, bool inBattle, bool fromHeroMenu, bool showNavigationArrows);
    void SetupWeaponLock() { DrawLock(); }
    void WeaponDataEquipped(WeaponData*) { Refresh(); }

    void UpgradeWeaponLevel();
    void EvolveWeapon();
    void ShowEquipMenu();
    void UnequipWeapon();
    void LockWeapon() { ToggleLock(); }
    void ChangeWeapon();

    DERIVED_FIELDS(GearDetailsMenu, slotDetail, classDetail, dpsDetail, hitSecDetail, reloadDetail, totalHitsDetail,
                   heroClassImages)

    std::shared_ptr<WeaponData> data;

private:
    GearItem* item() const override;
    GearLook look() const override { return GearLook(*data); }
    ItemCounts GetRefund() const override;
    bool IsBetterAvailable() const override;
    void DrawDetails() override;
    List<GearItem*> Siblings() const override;
    void TurnTo(GearItem& piece) override;
    void Scrap() override;
    void OnClosed() override;
    bool IsHeldOpenByTutorial() const override;

    // The one that its holder carries in battle, or else the design.
    Weapon& LiveWeapon() const;
    GVNumber DamageGain() const;

    Ref<GameObject> slotDetail, classDetail, dpsDetail, hitSecDetail, reloadDetail, totalHitsDetail;
    List<Ref<Image>> heroClassImages;
};

// The caption and the value of a weapon's last row: its ammunition, or what a melee weapon hits.
std::pair<std::string, std::string> DescribeTotalHits(Weapon& weapon);
