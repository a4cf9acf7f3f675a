#pragma once

#include <memory>
#include <string>

#include "battle/abilities/AbilityObjects.h"
#include "core/numbers/GVNumber.h"
#include "engine/base/Color.h"
#include "engine/base/Enum.h"
#include "engine/time/DateTime.h"

class AbilityId;
class ActivatedAbilityHeroState;
class Hero;
class ParticleSystem;
class SkillTreeNode;
class Zombie;
struct Notification;

ENUM(AbilityStatus, NONE, READY, ACTIVE, COOLDOWN, DISABLED);
ENUM(AbilityParticleAttachPoint, HeroBody, AboveHeroHead, WeaponGrip, TargetPoint, EntireTeam, Target, PlayeArea);

// An effect that an event of the ability's animation starts.
struct ActivatedAbilityParticle {
    FIELDS(eventName, attachPoint, abilityParticle, followTarget, attachBone)

    std::string eventName;
    AbilityParticleAttachPoint attachPoint = AbilityParticleAttachPoint::HeroBody;
    Ref<GameObject> abilityParticle;
    // Otherwise it scrolls away with the scenery.
    bool followTarget = false;
    std::string attachBone;
};

struct ActivatedAbilitySound {
    FIELDS(eventName, soundClipName)

    std::string eventName;
    std::string soundClipName;
};

// The base of every hero's own ability: ready, then active for a while, then cooling down by the device's clock, also
// while the game is closed. Each is paired with the hero state that plays it. See docs/abilities.md.
class ActivatedAbility : public Component {
public:
    static constexpr Color AbilityColor{1, 0.55f, 0.07f, 1};

    ActivatedAbility();
    ~ActivatedAbility() override;

    // The player's use. It does not look at the status: the button does.
    void Use();
    // A talent's use, which raises no events and leaves the player's charge alone. Ignored while active.
    virtual void TriggerInstant();
    // The end by timeout or at a stage advance. The caller sets the status.
    virtual void Finish();
    // The end by death or with the mission: if it is active, it is cleaned up, with no events, and cools down.
    void Interrupt();
    virtual void StopAllParticles(bool clear);
    // Whether nothing of a use is left: no routine, and no object that shows.
    bool IsAtRest() const;

    // All in seconds.
    float GetBaseCooldownTime() const;
    float GetCooldownTime() const;
    float GetCooldownLeft() const;
    float GetNormalisedCooldownLeft() const;
    virtual float GetBaseDurationTime() const { return 0; }
    virtual float GetActiveDurationTime() const;
    float GetActiveTimeLeft() const { return activeDurationTimer; }
    float GetActiveNormalisedCooldownLeft() const;

    void StartCooldownTimer();
    void StartFixedCooldown(int seconds);
    void ResetCooldown();
    // Of the time left. A negative percentage instead starts a charge with that much of the whole still to run.
    void DecreaseCooldown(float percentDecrease);
    void IncreaseDuration(float percent1to100);

    Hero& hero() const { return *_hero; }
    // Null when the hero's tree has none.
    SkillTreeNode* GetNode(AbilityId id) const;
    // The columns of that node, or 0 without it.
    float NodeValue(AbilityId id) const;
    float NodeSecondaryValue(AbilityId id) const;
    float NodeChance(AbilityId id) const;
    float NodeDuration(AbilityId id) const;
    // The hero's total of a mechanic from all sources, in percent points.
    float Total(AbilityId mechanic) const;
    virtual bool CheckIfDoubleFireAbility() const;
    virtual GVNumber GetBaseAbilityDamage(const Zombie* target) const;
    // Staggers the depths at which zombies are caught as they come in.
    static float GetPatternedZombieEntryPositionOnX(int zombieIndex);

    // A pooled effect that scrolls with the scenery, and may outlast the use.
    Ref<ParticleSystem> PlayParticlesInstant(GameObject* g, Vec3 pos, float localScaleOverride = 1);
    // A copy of the template that goes with the hero at the latest.
    Ref<GameObject> Spawn(const GameObject& source, Vec3 position);

    FIELDS(baseCooldownTime, forceCooldownCalculationAfterInstantTrigger, sendReadyEventAfterStageTransition,
           immuneDuringAbility, normalHitsCountAsAbility, abilityParticles, abilitySounds)

    AbilityStatus status = AbilityStatus::COOLDOWN;
    // For a hero whose tree has no ability node.
    float baseCooldownTime = 15;
    // The smallest date means that no charge runs.
    DateTime chargeStartTime;
    float activeDurationTimer = 0;
    bool isInstantAbility = false;
    bool forceCooldownCalculationAfterInstantTrigger = false;
    bool sendReadyEventAfterStageTransition = false;
    bool immuneDuringAbility = false;
    bool normalHitsCountAsAbility = false;
    List<ActivatedAbilityParticle> abilityParticles;
    List<ActivatedAbilitySound> abilitySounds;

    // What belongs to one use: the clean-up releases both.
    PooledObjects objectsToRelease;
    TauntedZombies tauntedZombies;
    // Released with the hero.
    PooledObjects pooledObjects;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

    // The other half of the pair, on track 0. By default it only plays the hero's ability animation.
    virtual std::unique_ptr<ActivatedAbilityHeroState> CreateState();
    // The player's use only. This one floats the ability's title.
    virtual void CustomUseHandler();
    // Undoes a use, once, however it ends: timeout, stage advance, death, mission end or the hero's removal.
    virtual void CleanupAbility() {}
    virtual void AfterFinish() {}
    void StartActive();

private:
    bool isCharging() const { return chargeStartTime != DateTime::Min(); }
    void SetCooldownLeft(float seconds);
    void CheckEndCharging();
    void UpdateCooldown();
    void UpdateActive();
    void EndUse();
    void AnnounceUse();
    void AnnounceReady();
    void HandleCacheInvalidationEvent(const Notification&) { valueCached = false; }
    void HandleStageTransition(const Notification&);

    Ref<Hero> _hero;
    std::unique_ptr<ActivatedAbilityHeroState> activatedState;
    List<Ref<GameObject>> spawnedObjects;
    mutable bool valueCached = false;
    mutable float cachedCooldownTime = 0;
};
