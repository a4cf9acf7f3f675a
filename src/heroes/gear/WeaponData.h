#pragma once

#include <memory>

#include "engine/scene/Object.h"
#include "heroes/gear/GearItem.h"

class Weapon;
class Zombie;

// One owned weapon: a design of the catalogue with a level, stars and holders of its own.
class WeaponData final : public GearItem, public std::enable_shared_from_this<WeaponData> {
public:
    static constexpr int kPlaceholderId = -1;

    // What a hero with an empty slot fights with. They are made anew each time, and never owned.
    static std::shared_ptr<WeaponData> DefaultMelee();
    static std::shared_ptr<WeaponData> DefaultRanged();
    // "Axe" for an id that holds "_AXE_", and so on; empty when it holds no such mark.
    static std::string GetWeaponTypeFromWeaponId(std::string_view weaponId);

    // Makes it a weapon of that design, and copies the id, class, rarity and type.
    void LinkTemplate(Weapon& design);
    void SetWeaponTypeEnum();
    WeaponsType GetWeaponType() const { return weaponTypeFromEnum; }
    WeaponType slot() const { return WeaponSlotOf(weaponClass); }

    void EquipOnHero(std::string i_heroId) override;
    void UnequipFromHero() override;
    const std::string& GetBestWithHeroId() const override;

    int64_t GetWeaponPower() const;
    int64_t GetNextWeaponPower() const;
    // With its upgrades, but without skills, buffs, rules or trinkets.
    GVNumber GetDamage_OnlyWeapon() const;
    GVNumber GetDPS() const;
    GVNumber GetDamage(Zombie* enemy) const;

    const GearUpgradeRows& upgradeRows() const override;
    int GetLevelCost(const GearUpgradeData& row) const override;
    // These do nothing when the step does not exist or cannot be paid for.
    void Upgrade();
    void Evolve();

    std::string weaponId;
    std::string weaponRarity;
    std::string weaponClass;
    std::string weaponType;
    WeaponsType weaponTypeFromEnum = WeaponsType::Ranged;
    Ref<Weapon> weapon;
    // Tells the card that shows it to redraw. The card clears it.
    bool weaponMenuDirty = false;

private:
    int64_t CalculatePower() override { return GetWeaponPower(); }
    GearItem* GetOccupant(const HeroData& hero) const override;
    void EnterSlot(HeroData& hero) override;
    void LeaveSlot(HeroData& hero) override;
};
