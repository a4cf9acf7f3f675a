#pragma once

#include <array>
#include <deque>
#include <memory>
#include <string>

#include "core/numbers/GVNumber.h"
#include "engine/base/Color.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/BoneRef.h"
#include "engine/time/DateTime.h"
#include "engine/tween/Tween.h"

class AbilityId;
class ActivatedAbility;
class ActivatedAbilityHeroState;
class AdditiveState;
class AnimatedSkeleton;
class HeroCommon;
class HeroData;
class HeroOffsets;
class HeroState;
class MeleeWeapon;
class RangedHeroState;
class RangedWeapon;
class SpriteRenderer;
class SwapWeaponState;
class TrinketInstance;
class Weapon;
class WorldSkeleton;
class Zombie;
struct Notification;
enum class BuffDisplayType;
enum class HeroClass;

// A text that waits its turn to rise over a hero's head.
struct BuffMessageData {
    std::string message;
    Vec3 position;
    Color color;
    bool emphasize = false;
    float duration = 0;
};

// One hero of the squad on the battlefield: health and shield, weapons, aim and bars, and the states that say what
// the hero is doing. What the stat engine contributes is cached until the next "InvalidateCache".
class Hero : public Component {
public:
    Hero();
    ~Hero() override;

    // Takes health, shield and time of death from the save.
    void InitializeFromHeroData();

    // Does nothing while a forced state runs: its owner has to clear forcedState first.
    void ChangeState(HeroState* newState);
    // The first that applies of: dead, forced, special, melee, ranged.
    void ChangeToDefaultState();
    void AddState(AdditiveState* state);
    void RemoveState(AdditiveState* state);
    void CancelAbility();
    // At the end of a mission: alive, with the ability ready.
    void Celebrate();
    bool IsDead() const { return currentState && currentState == dieState; }
    bool CanUseSpecial() const;
    bool CanUseAbility() const;
    bool IsAbilityActive() const;
    bool IsSwapWeaponInProgress() const;

    // Health, shield and death (HeroHealth.cpp). Percentages are of the maximum.
    void RecalculateCachedValues();
    GVNumber GetMaxHealth();
    GVNumber GetShieldCapacity();
    float GetPercentHealth() const;
    bool IsShieldActive() const { return currentShieldValue > GVNumber::Zero; }
    bool IsInvincible() const { return isInvincible; }
    void Hit(GVNumber damage, Zombie* hitSource);
    void Heal(float percentHeal, bool playParticle);
    void InitializeHealth() { Heal(100, false); }
    void RestoreShield(float percentRestore);
    void PlayShieldVFX();
    void Revive();
    // In real seconds. The call that finds the time over returns less than 0, clears it and heals the hero.
    float GetDieTimeRemaining();
    float GetReviveTime();

    // Weapons and aim (HeroWeapons.cpp).
    void HideAllWeapons(bool cancelSwap);
    void EquipWeaponInstant(Weapon* weapon);
    void SwapWeapon(Weapon* weapon);
    // Shows the weapon of the same class after the weapon objects were rebuilt.
    void RefreshWeapons();
    // Moves the weapon's object, and so its muzzle or point of impact, to the bone.
    void WeaponFollowAttachment(Weapon* wep, const BoneRef& bone);
    // These two also serve puppets outside the battle.
    static void CollectGripSlots(AnimatedSkeleton& puppet, List<SlotRef>& gripSlots, List<SlotRef>& meleeGripSlots,
                                 SlotRef& arrowSlot);
    static void SpineEquipWeapon(const List<SlotRef>& gripSlots, const List<SlotRef>& meleeGripSlots,
                                 const SlotRef& arrowSlot, Weapon* weapon);
    // The ranged weapon that is held, and used, like a knife.
    static bool IsHeldForStabbing(const Weapon& weapon);
    GVNumber GetCurrentDamage(Zombie* enemy);
    void FireSpecialAndReduceCooldown(float value);
    void LookAtTarget(Vec3 pos, float angleLimit);
    // Eases the aim toward the current target.
    void LookAtTarget(bool aimForHead);
    void ResetLookAt();

    // Buying levels (HeroUpgrades.cpp).
    GVNumber GetUpgradeCost() const;
    bool CanUpgrade() const;
    void Upgrade();
    bool CanUpgradeAnything() const;
    bool CanEquipSomethingBetter() const;
    GVNumber GetDamagePerSecondForOffline();
    // Counts toward the early-game task of that type, if it names this hero.
    void AdvanceTask(std::string_view taskType) const;

    void RefreshTrinkets();
    void OnTrinketEquipped(TrinketInstance*) {}
    HeroClass GetHeroClass() const;
    Color GetHeroClassColor() const;
    List<std::string> GetHeroSquads() const;

    // One of the spots around the hero from which that zombie reaches.
    Vec3 GetAttackPosition(const Zombie* z) const;
    Vec3 GetHitBonePosition() const;
    Vec3 GetHeadBonePosition() const;
    Vec3 GetCombatMsgPosition() const;

    void RegisterBuffMessage(BuffMessageData message) { buffMessageDataQueue.push_back(std::move(message)); }
    // Removes the oldest, whichever is passed.
    void UnregisterBuffMessage(const BuffMessageData&);

    FIELDS(abilityParticles, radius, common, heroOffsets)

    static inline Ref<Zombie> lastZombieToAttackHeroes;

    std::shared_ptr<HeroData> data;
    GVNumber currentHealth;
    GVNumber currentShieldValue;
    // By the local clock. The smallest date means alive.
    DateTime dieTime;
    // Both in percent, of a zombie that chooses its target.
    float chanceToTauntZombies = 0;
    float chanceToRepelZombies = 0;
    float radius = 2;

    // A placed hero always has the first two.
    Ref<MeleeWeapon> meleeWeapon;
    Ref<RangedWeapon> rangedWeapon;
    Ref<Weapon> specialWeapon;
    // What a swap is about to equip, and what the hands show.
    Ref<Weapon> nextWeapon;
    Ref<Weapon> currentWeapon;
    bool attackAllowed = true;
    std::array<std::shared_ptr<TrinketInstance>, 3> trinkets;
    // Empty for a hero without one.
    Ref<ActivatedAbility> ability;
    Ref<GameObject> abilityParticles;

    HeroState* currentState = nullptr;
    // Imposed by an ability.
    HeroState* forcedState = nullptr;
    List<AdditiveState*> additiveStates;
    // These last as long as the hero.
    HeroState* startState = nullptr;
    HeroState* walkState = nullptr;
    HeroState* winState = nullptr;
    HeroState* respawnState = nullptr;
    HeroState* meleeState = nullptr;
    RangedHeroState* rangedState = nullptr;
    HeroState* specialState = nullptr;
    HeroState* dieState = nullptr;
    HeroState* runState = nullptr;
    SwapWeaponState* swapWeapon = nullptr;
    // Set and owned by the ability.
    ActivatedAbilityHeroState* activatedState = nullptr;

    Ref<WorldSkeleton> skeleton;
    BoneRef aimBone;
    // By grip. The last ranged slot is that of the second gun.
    List<SlotRef> gripSlots;
    List<SlotRef> gripSlotsMelee;
    SlotRef arrowSlot;
    Ref<HeroCommon> common;
    Ref<HeroOffsets> heroOffsets;

    SpawnRef<Zombie> currentTarget;
    // Chosen by a tap or an ability; preferred while it lives.
    SpawnRef<Zombie> followTarget;
    Vec3 lookAtTarget;

private:
    struct States;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void CreateStates();
    void HeroLevelIncrease(const Notification& note);
    void InvalidateCache(const Notification&) { valueCached = false; }
    void CombatStarted(const Notification& note);

    // The hero's total of a mechanic, in percent points.
    float Total(AbilityId mechanic) const;
    bool IsSpecialReady();
    void EnsureCachedValues();
    bool IgnoresHits() const;
    void Dodge(Zombie* hitSource);
    void LoseHealth(GVNumber damage);
    void Die();
    void FlashHit();
    void BuyMinorStep();
    void BuyLevel();

    // What shows over the head (HeroDisplay.cpp).
    void CollectBuffIcons();
    void ShowNextBuffMessage();
    void UpdateStatusBars();
    void UpdatePowerWeaponBar();
    void UpdateBuffIcons();

    std::unique_ptr<States> states;
    bool valueCached = false;
    GVNumber cachedMaxHealth;
    GVNumber cachedShieldCapacity;
    float cachedReviveTime = -1;
    bool isInvincible = false;
    bool nextLevelUpFree = false;

    OrderedMap<BuffDisplayType, Ref<SpriteRenderer>> buffIcons;
    std::deque<BuffMessageData> buffMessageDataQueue;
    // Seconds between two messages, and until the next.
    float buffMessageTimer = 0.3f;
    float currentBuffMessageTimer = 0;
    Tween hitFeedbackTweener;
};
