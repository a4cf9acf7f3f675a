#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "battle/combat/damage/DamageInformation.h"
#include "core/enums/EnemyType.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

class Bullet;
class Hero;
class SpriteRenderer;
class WeaponData;
class Zombie;
struct Attachment;
struct Notification;
struct WeaponDataEntry;

// One weapon design. The catalogue keeps an inactive one of each, and a hero in battle carries a copy that is bound to
// him and to the owned weapon whose level and stars it stands for.
class Weapon : public Component {
public:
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
    // One shot's damage before criticals and the target's factor; without an enemy, against no zombie in particular.
    GVNumber GetDamage(const Zombie* enemy);
    GVNumber GetDamagePerSecond();
    void RecalculateCachedValues();
    void SetFalseCache() { valueCached = false; }
    // Rolls a critical hit; 1 when it fails.
    GVNumber GetCritMultiplier(const Zombie* target, bool& wasCrit);
    bool GetInstaKill(const Zombie* target) const { return false; }
    // What skills add against bosses, horde zombies or the others.
    GVNumber GetDamageMultiplierForTarget(const Zombie* target) const;
    // Rolls once for the whole shot, so that everyone it hits suffers the same. Those that come up are certain.
    SharedEffects GetEffectsWithChances() const;
    WeaponEffectType GetActiveVisualEffect() const { return activeVisualEffect; }
    static WeaponEffectType GetVisualEffectToShow(const SharedEffects& effects);

    virtual float GetTimeBetweenShots();
    float GetHitsPerSec() { return 1 / GetTimeBetweenShots(); }
    virtual float GetHpsForUI() { return GetHitsPerSec(); }
    // Waits `forcedTimer` seconds when that is above 0, else the time between shots.
    virtual void ResetFireTimer(float forcedTimer = -1);
    virtual bool IsUseable() const;
    virtual bool IsReadyToFire() const { return IsUseable() && fireTimer <= 0; }

    bool isReloading() const { return ammoCurrent < 1 && shouldReload; }
    int GetCurrentAmmo() const { return ammoCurrent; }
    int GetAmmoCapacity();
    float GetReloadTimeFinal();
    void UseAmmo();
    void ResetReloadCounter() { reloadCounter = GetReloadTimeFinal(); }
    void InstantReload();

    // `idx` chooses the gun of a pair. Here they only make the sound; each kind replaces the forms that it uses.
    virtual void Fire(int idx) { PlayShootSound(); }
    virtual void Fire(Vec3 targetPosition, int idx) { PlayShootSound(); }
    virtual void Fire(Zombie* target, int idx, bool isAbilityDamage) { PlayShootSound(); }
    void PlayShootSound() const;
    virtual void BulletArrived(Bullet& bullet);
    virtual WeaponTargetType GetWeaponTargetType() const { return WeaponTargetType::Zombie; }
    // Whether any zombie, or that one, is within `range` + `extraRange`.
    virtual bool HasTarget(float extraRange) const { return false; }
    virtual bool StillHasTarget(const Zombie* targetToCheck, float extraRange) const { return false; }

    // Called once it is bound to its hero.
    virtual void OnEquip() {}
    // Hands its pictures over to attachments, which the hero puts into the slots of his skeleton.
    virtual void CreateSpineAttachments();
    static std::shared_ptr<Attachment> CreateCustomSpineAttachment(const SpriteRenderer& sprite);
    // Fits the attachments to the hero's hand.
    virtual void UpdateWeaponOffset();
    // Where the picture sits on its bone, given the offsets of a hero's melee and ranged grips.
    Vec2 GetWeaponOffset(const List<Vec2>& meleeOffsets, const List<Vec2>& rangedOffsets) const;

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
    // Refills a magazine that is not empty once the reload counter has run out.
    bool backgroundReload = false;
    // The second is for the other gun of a pair, the third for a bow's arrow.
    std::shared_ptr<Attachment> attachment;
    std::shared_ptr<Attachment> attachment2;
    std::shared_ptr<Attachment> arrowAttachment;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    // Rolls the damage and effects of a shot at the target, and tells the stat engine of a critical.
    DamageInformation RollShot(const Zombie& target, Vec3 position, Vec3 direction, bool isAbilityDamage);
    virtual Vec2 GetGripOffset(const List<Vec2>& meleeOffsets, const List<Vec2>& rangedOffsets) const { return {}; }
    // Takes the row's grip and visuals, and moves the kind's points, such as its muzzle, to fit a picture that reaches
    // `length` world units beyond the hand.
    virtual void FitDesign(const WeaponDataEntry& row, float length) {}

    WeaponEffectType activeVisualEffect = WeaponEffectType::None;

private:
    void HandleCacheInvalidationEvent(const Notification& note) { SetFalseCache(); }
    void RefreshEffectChances();
    void PlacePictures(Vec2 offset);
    void LoadEffects(const WeaponDataEntry& row);
    void LoadTags(const WeaponDataEntry& row);
    void CopyTags();

    // The damage against any zombie, followed by the factor against each enemy type.
    std::array<GVNumber, static_cast<int>(EnemyType::Holdup) + 1> cachedDamage;
    GVNumber cachedShieldedMultiplier;
    bool valueCached = false;
};
