#pragma once

#include <string>
#include <string_view>

#include "core/singletons/LoomSingleton.h"
#include "heroes/gear/WeaponData.h"

class Hero;
class Rule;

// The catalogue of weapon designs and the upgrade rows of all gear, and what is done with owned weapons: equipping,
// scrapping, and choosing among them. The weapons themselves are in the wallet.
class WeaponsManager : public LoomSingleton<WeaponsManager> {
public:
    // Null for an unknown id or number.
    Ref<Weapon> GetWeapon(std::string_view weaponId) const { return weaponDictionary.ValueOr(weaponId); }
    Ref<Weapon> GetWeaponFromNumber(int nr) const;
    bool WeaponExists(std::string_view weaponId) const { return weaponDictionary.Contains(weaponId); }
    RibbonType GetRibbonType(std::string_view weaponId) const;
    // No tags match nothing.
    List<Ref<Weapon>> GetDroppableWeaponsWithTags(const List<std::string>& tags) const;
    // A tag that is a design's id gives that design, whether or not it drops.
    Ref<Weapon> GetRandomWeaponWithTags(const List<std::string>& tags) const;

    const GearUpgradeRows& GetWeaponUpgradeData(const WeaponData& wpIteration) const;
    GVNumber GetBaseDamageUpgrade(const WeaponData& wpIteration) const { return wpIteration.GetUpgradeMultiplier(); }
    GVNumber GetNextBaseDamageUpgrade(const WeaponData& wpIteration) const {
        return wpIteration.GetNextUpgradeMultiplier();
    }
    // False for null and for a placeholder.
    bool CanUpgradeWeapon(const WeaponData* data) const;
    bool CanEvolveeWeapon(const WeaponData* data) const;

    const std::string& GetScrapType(const WeaponData& data) const { return data.currentRow().scrapType; }
    // The refund without and with the scrap bonus.
    ItemCounts GetBaseCostUpgrade(const WeaponData& wpIteration) const;
    ItemCounts GetScrapValue(const WeaponData& wpIteration) const;
    // Whoever still needs the record afterwards must hold its shared_ptr.
    void ScrapWeapon(WeaponData& wpIteration);

    // In the active game mode.
    void EquipWeapon(HeroData& heroData, WeaponData* weaponData);
    void UnequipWeapon(HeroData& heroData, WeaponType i_type);
    // Gives that mode the main mode's loadout.
    void ResetGameMode(HeroGameModeEnum i_gameMode);
    // Makes the weapons and the heroes' slots agree on who holds what.
    void ParseEquippedWeaponsForError(HeroGameModeEnum i_gameMode);
    // Rearms a hero in battle from his slots: his weapon objects, and the trinkets that work for him.
    void RefreshGameplayLoadout(Hero& hero);

    bool IsAvailableInInventory(const WeaponData& i_weapon) const;
    // What auto-equip should put into the slot of that class; null when it should leave the slot alone.
    WeaponData* GetMostPowerfullWeapon(HeroData& heroData, std::string_view wpClass) const;
    // Null stands for an empty special slot.
    bool IsBetterWeaponAvailable(const WeaponData* wpdata, const HeroData& heroData) const;
    bool AnyUnequipedWeapon(const HeroData& heroData, std::string_view wpClass) const;
    int64_t GetTopWeaponsPower(int topCount) const;

    // By design id: melee, then ranged, then special weapons.
    OrderedMap<std::string, Ref<Weapon>> weaponDictionary;
    // By class, "_" and rarity.
    OrderedMap<std::string, GearUpgradeRows> weaponUpgrades;
    // By rarity.
    OrderedMap<std::string, GearUpgradeRows> trinketUpgrades;

private:
    void OnCreate() override;
    void LoadUpgradeRows();
    void LoadCatalogue();
    void RuleUpgraded(Rule*);
};
