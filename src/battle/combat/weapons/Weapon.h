#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "battle/combat/weapons/WeaponEffect.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Hero;
class Sprite;
class WeaponData;
class Zombie;
struct WeaponDataEntry;

// One weapon design. The catalogue keeps an inactive one of each, and a hero in battle carries a copy that is bound to
// him and to the owned weapon whose level and stars it stands for.
class Weapon : public Component {
public:
    // Pending(battle)
    GVNumber GetDamageMultiplierForTarget(Zombie* zombie) { return 1; }
    static constexpr int MaxWeaponEffects = 3;

    // Turns a fresh copy of a type's template into the design of this row, with the picture named after its id.
    void LoadDesign(const WeaponDataEntry& row);

    // Those of "Tank", "Support", "DPS" and "Any" that it is tagged with.
    List<std::string> GetEligibleHeroTypes() const;
    bool CanEquipOnHeroClass(std::string_view heroClass) const { return tags.Contains(heroClass); }
    bool HasBestWith() const { return !bestWith.empty(); }
    const std::string& GetBestWithHeroId() const { return bestWith; }

    const List<WeaponEffect>& GetWeaponEffects() const { return weaponEffects; }
    // Null when it has no effect of that type.
    WeaponEffect* GetEffect(WeaponEffectType type);
    float GetWeaponEffectChance(int i, int stars) const;
    // The chance with one more star, where the rarity allows one.
    float GetNextWeaponEffectChance(int i, int stars) const;

    // The damage that screens show: the design's, raised by the upgrades of `data`, if any, and by rules cards.
    GVNumber GetDamage_OnlyRulesBonuses(const WeaponData* data);
    int GetAmmoCapacity();
    float GetReloadTimeFinal();
    virtual float GetTimeBetweenShots();
    void ResetReloadCounter() { reloadCounter = GetReloadTimeFinal(); }
    void InstantReload();

    // Pending(battle)
    GVNumber GetDamage(Zombie* enemy) { return GVNumber::Zero; }
    virtual void CreateSpineAttachments() {}
    virtual void UpdateWeaponOffset() {}
    virtual void OnEquip() {}
    GVNumber GetDamagePerSecond() { return GVNumber::Zero; }
    float GetHitsPerSec() { return 1 / GetTimeBetweenShots(); }
    void ResetFireTimer(float forcedTimer) {}
    bool IsUseable() const { return false; }
    bool IsReadyToFire() const { return false; }
    bool isReloading() const { return false; }
    void Fire(Vec3 targetPosition, int idx) {}
    void Fire(Zombie* target, int idx, bool isAbilityDamage) {}
    bool HasTarget(float extraRange) const { return false; }
    bool StillHasTarget(const Zombie* targetToCheck, float extraRange) const { return false; }
    bool backgroundReload = false;
    std::shared_ptr<struct Attachment> attachment, attachment2, arrowAttachment;

    FIELDS(id, NO, weaponClass, weaponType, tagsList, onlyForHero, critChance, critValue, damageType, rarity,
           baseDamage, hitsPerSecond, range, ammoMaxCapacity, reloadTime, weaponEffects, ragdollHint, canDrop, ribbon,
           bestWith, attachmentOffset, attachmentScale, attachmentRotation, shouldReload)

    std::string id;
    int NO = 0;
    // "Melee", "Ranged" or "Special": the slot that it fills.
    std::string weaponClass;
    // Its family, such as "Sword" or "Dual Handgun".
    std::string weaponType;
    List<std::string> tagsList;
    std::string onlyForHero;
    // Percent for each star.
    float critChance = 0;
    float critValue = 0;
    WeaponDamageType damageType = WeaponDamageType::Bullet_SingleTarget;
    std::string rarity;
    double baseDamage = 1;
    float hitsPerSecond = 1;
    float range = 20;
    int ammoMaxCapacity = 10;
    float reloadTime = 5;
    List<WeaponEffect> weaponEffects;
    RagdollHint ragdollHint = RagdollHint::None;
    bool canDrop = true;
    std::string ribbon;
    std::string bestWith;
    Vec2 attachmentOffset;
    float attachmentScale = 0.3f;
    float attachmentRotation = 0;
    bool shouldReload = true;
    OrderedSet<std::string> tags;

    // Empty in the catalogue.
    Ref<Hero> _hero;
    std::shared_ptr<WeaponData> wpData;
    int ammoCurrent = 0;
    // Seconds until the magazine is full, and until the next shot.
    float reloadCounter = 0;
    float fireTimer = 0;
    WeaponStatus status = WeaponStatus::Ready;

protected:
    void OnCreate() override;
    // Takes the grip of that name, and moves the kind's points, such as its muzzle, to fit a picture that reaches
    // `length` world units beyond the hand.
    virtual void FitDesign(std::string_view gripName, float length) {}

private:
    void LoadEffects(const WeaponDataEntry& row);
    void LoadTags(const WeaponDataEntry& row);
    void CopyTags();
};
