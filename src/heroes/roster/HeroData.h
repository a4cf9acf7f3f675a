#pragma once

#include <array>
#include <optional>

#include "engine/scene/Object.h"
#include "heroes/roster/HeroGameModeHelper.h"
#include "heroes/roster/HeroModel.h"
#include "heroes/roster/HeroSaves.h"

class SkillTreeNode;
class TrinketInstance;
class WeaponData;
struct HeroUpgradeEntry;
struct Notification;
enum class GameMode;
enum class TrinketType;
enum class WeaponType;

// What a full set of six pieces of gear gives: the rarity of its poorest piece, or "None", and the factor on health
// and weapon damage.
struct EquipBonus {
    std::string_view tier;
    float multiplier = 1;
};

// One hero of the roster: the design, the progress that all modes share, and one save for each mode. Whatever is kept
// by mode is read and written in HeroGameModeHelper's active mode.
class HeroData : public Object {
public:
    using LockState = HeroMetaSave::LockState;
    static constexpr int kMaxStars = 7;

    void LoadHeroModel(const HeroEntry& row);
    // An empty text gives the progress of a new game.
    void DeserializeMetaSave(std::string_view text);
    void DeserializeGameMode(HeroGameModeEnum mode, std::string_view text);
    void DeserializeGameMode(HeroGameModeEnum mode, const HeroGameModeSave* save);
    void CreateEmptySave(HeroGameModeEnum mode) { GetSave(mode) = {}; }
    std::string SerializeMetaSave() const;
    OrderedMap<HeroGameModeEnum, std::string> SerializeGameModes();

    const std::string& id() const { return heroModel.id; }
    // In the player's language; the table's name for a hero without a text.
    std::string heroName() const;
    const GVNumber& baseHealth() const { return heroModel.baseHealth; }
    const GVNumber& baseDamage() const { return heroModel.baseDamage; }
    const std::string& rarity() const { return heroModel.rarity; }
    const std::string& descID() const { return heroModel.descID; }
    const std::string& descLongID() const { return heroModel.descLongID; }
    const std::string& utility() const { return heroModel.utility; }
    bool canDrop() const { return heroModel.canDrop; }
    bool canDrop2() const { return heroModel.canDrop2; }
    int originalStars() const { return heroModel.originalStars; }
    HeroClass heroClass() const { return heroModel.heroClass; }
    const OrderedSet<std::string>& Tags() const { return heroModel.tags; }
    const std::string& defaultMelee() const { return heroModel.defaultMelee; }
    const std::string& defaultRange() const { return heroModel.defaultRange; }
    const std::string& defaultSpecial() const { return heroModel.defaultSpecial; }
    const List<std::string>& favWeapons() const { return heroModel.favWeapons; }
    SkillTree& skillTree() const { return *heroModel.skillTree; }
    int unlockRequiredStars() const { return heroModel.unlockRequiredStars; }
    bool isSuperHero() const { return heroModel.isSuperHero; }
    const std::string& ribbon() const { return heroModel.ribbon; }
    static int GetRarityInteger(std::string_view rarity);

    int stars() const { return heroMetaSave.stars; }
    void SetStars(int stars) { heroMetaSave.stars = stars; }
    const std::string& attachedToMission() const { return heroMetaSave.attachedToMission; }
    void SetAttachedToMission(std::string missionId) { heroMetaSave.attachedToMission = std::move(missionId); }
    LockState HeroLockState() const { return heroMetaSave.heroLockState; }
    void SetHeroLockState(LockState state) { heroMetaSave.heroLockState = state; }

    // The fields that have no setter here are written through HeroSave().
    HeroGameModeSave& HeroSave() { return GetSave(HeroGameModeHelper::ActiveMode()); }
    const HeroGameModeSave& HeroSave() const { return GetSave(HeroGameModeHelper::ActiveMode()); }
    HeroGameModeSave& GetSave(HeroGameModeEnum mode) { return heroGameSaves.at(static_cast<int>(mode) - 1); }
    const HeroGameModeSave& GetSave(HeroGameModeEnum mode) const {
        return heroGameSaves.at(static_cast<int>(mode) - 1);
    }
    int heroLevel() const { return HeroSave().heroLevel; }
    // Raises the highest level with it.
    void SetHeroLevel(int level);
    int heroMaxLevel() const { return HeroSave().heroMaxLevel; }
    void SetHeroMaxLevel(int level);
    int heroLevelIncrement() const { return HeroSave().heroLevelIncrement; }
    bool autoAssign() const { return HeroSave().autoAssign; }
    DateTime chargeStartTime() const { return HeroSave().chargeStartTime; }
    DateTime dieTime() const { return HeroSave().dieTime; }
    float healthPercent() const { return HeroSave().healthPercent; }
    float shieldPercent() const { return HeroSave().shieldPercent; }
    const GVNumber& currentDPS() const { return HeroSave().currentDPS; }
    const GVNumber& currentHealth() const { return HeroSave().currentHealth; }
    const std::string& equipedMelee() const { return HeroSave().equipedMelee; }
    const std::string& equipedRanged() const { return HeroSave().equipedRanged; }
    const std::string& equipedSpecial() const { return HeroSave().equipedSpecial; }
    int meleeData() const { return HeroSave().meleeData; }
    int rangedData() const { return HeroSave().rangedData; }
    int specialData() const { return HeroSave().specialData; }
    const List<int>& equipedTrinketIds() const { return HeroSave().equipedTrinketIds; }
    void ResetHealthAndAbilitiesStatus();
    void ResetHeroMissionData();

    // The skill tree.
    int skillTreePoints() const;
    int GetAssignedSkillPoints() const { return heroLevel() - skillTreePoints(); }
    void ResetVisualSkillTree();
    // Replays the active mode's points into the tree.
    void LoadVisualSkillTree();
    void AddTalentPoint(SkillTreeNode& node, bool userAction);
    void SaveSkillTreeSnapshot();
    void EnsureAbilityUnlocked();
    void AutoAssignTalents();

    // The hero's side of the link to a piece of gear. WeaponsManager and TrinketsManager keep both sides in step.
    void SetWeapon(const WeaponData& weaponData);
    void RemoveWeapon(WeaponType weaponType);
    void UnequipWeapon(const WeaponData& weaponData);
    // The instance id in the slot, or kNoWeapon.
    int GetEquippedWeaponId(WeaponType weaponType) const;
    WeaponData* GetEquippedWeapon(WeaponType weaponType) const;
    void EquipTrinket(TrinketInstance& trinket);
    void UnequipTrinket(TrinketInstance& trinket);
    TrinketInstance* GetEquippedTrinketOnSlot(TrinketType trinketType) const;

    // The designs of gear that name this hero as their best partner.
    bool HasBestWithWeapon() const { return !GetBestWithWeapons().empty(); }
    bool HasBestWithTrinket() const { return !GetBestWithTrinkets().empty(); }
    bool HasBestWith() const { return HasBestWithWeapon() || HasBestWithTrinket(); }
    List<std::string> GetBestWithWeapons() const;
    List<std::string> GetBestWithTrinkets() const;
    List<std::string> GetBestWith() const;

    // Frees the hero from a mission or mine that is over.
    void RefreshMissionAttachedStatus();
    bool CheckTobStateReleaseHero(GameMode towerMode) const;
    bool CheckRaidStateReleaseHero() const;

    bool IsHeroUnlocked() const {
        return HeroLockState() == LockState::Unlocked || HeroLockState() == LockState::Legacy;
    }
    // With the check it may spend shards and raise events, so it has no place inside a sort.
    bool IsHeroUnlocked(bool checkForAutoUpgrade);
    // Buys the stars up to the unlock level with the shards owned.
    void CheckForHeroAutoUpgrade();
    bool CanEvolve() const;
    void EvolveHero();
    void GenerateDefaultWeapons();

    int64_t GetBaseHeroPower() const;
    int64_t GetHeroPower() const;
    // Before the modifiers of a battle.
    GVNumber GetMaxHealth() const;
    EquipBonus CalculateEquipBonus() const;
    // For display: with the bonuses of the rules only.
    GVNumber GetMeleeDamage() const;
    GVNumber GetRangedDamage() const;
    GVNumber GetSpecialDamage() const;

    HeroModel heroModel;
    HeroMetaSave heroMetaSave;
    // Tells the hero in battle to take up his weapons and trinkets anew.
    bool loadoutChanged = true;

private:
    void SkillPointSpent(const Notification& notification);
    void WriteWeaponSlot(std::optional<WeaponType> slot, int instanceId, std::string_view weaponId);
    // Ends the attachment unless it is still running and its tower or raid still holds the hero.
    void ReleaseUnlessHeld(bool running, GameMode mode, List<std::string>& party, std::string_view raidMessage);
    void AnnounceNewStar();
    void BuyAutomaticStar(const HeroUpgradeEntry& step);
    void WelcomeToRoster();

    std::array<HeroGameModeSave, 2> heroGameSaves;
    bool payingForStar = false;
};
