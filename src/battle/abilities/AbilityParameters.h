#pragma once

#include "battle/abilities/AbilityObjects.h"
#include "battle/combat/damage/DamageInformation.h"
#include "core/enums/BuffDurationType.h"
#include "core/enums/ZombieDebuff.h"
#include "engine/skeleton/BoneRef.h"
#include "engine/tween/Curve.h"

class SkillTreeNode;

// The records that SkillUtils works from. Chances and modifiers are in percent. The lists in a record remember whom it
// has reached, for as long as its owner keeps it; a new zombie in a pooled body is not the old one.

// The last is the zombies in a box around a moving object.
ENUM(AbilityTargetType, AllZombies, AreaOfEffect, SingleZombie, Continuous_X_Z_Axes_Verification);
ENUM(AbilityDamageType, PrimaryDamage, SpecialDamage, MeleeDamage);
ENUM(AbilityObjectMovementType, TimeBased, SpeedBased);
ENUM(AbilityTauntTargetType, Hero, Object);
ENUM(AbilityWeaponToReset, Ranged, Power);

struct AbilityEffectParameter {
    Ref<GameObject> effectToPlay;
    // Only for the effects of an arrival or a drop.
    float delayBeforePlayingEffect = 0;
    Vec3 targetPosition{};
    bool attachToBackground = false;
    // 0 keeps the template's.
    float particlesScale = 0;
    // The caller's list, which every effect played joins.
    PooledObjects* usedParticles = nullptr;
    bool followTarget = false;
    BoneRef boneToFollow;
    Ref<Transform> targetTransform;
};

struct AbilityKnockBackParameter {
    bool basedOnChance = false;
    float chance = 0;
    Ref<Hero> sourceHero;
    float chanceToSlow = 0;
    float distance = 0;
    List<SpawnRef<Zombie>> knockedBackZombiesWatchList;
};

struct AbilityDamageParameter {
    AbilityTargetType targetType = AbilityTargetType::AllZombies;
    Ref<Hero> hero;
    // Who is hit when it is one zombie. Weapons may deal more to its kind.
    SpawnRef<Zombie> targetZombie;
    Vec3 damageLocation{};
    // The centre of an area.
    Vec3 damagePosition{};
    Vec3 damageDirection{};
    float damageModifier = 0;
    AbilityDamageType abilityDamageType = AbilityDamageType::PrimaryDamage;
    float damageRadius = 0;
    List<SpawnRef<Zombie>> hitZombies;
    bool applyExtraDamage = false;
    float extraDamageModifier = 0;
    DamageSourceType damageSourceType = DamageSourceType::None;
    RagdollDamageHint ragdollDamageHint = RagdollDamageHint::None;
    bool playEffectOnDamage = false;
    // The one effect serves when the list is empty.
    AbilityEffectParameter abilityEffectParameter;
    List<AbilityEffectParameter> abilityEffectParameterList;
    bool knockbackHitZombie = false;
    AbilityKnockBackParameter abilityKnockBackParameter;
    // Whether a zombie of hitZombies may be hit again.
    bool allowDamageStacking = false;
};

struct AbilityDebuffParamter {
    ZombieDebuff debuffToApply{};
    AbilityTargetType targetType = AbilityTargetType::AllZombies;
    bool basedOnChance = false;
    bool checkChanceIndividually = false;
    float chance = 0;
    SpawnRef<Zombie> targetZombie;
    Ref<Hero> sourceHero;
    // The debuff's parameter, which for some kinds is a strength.
    float debuffDuration = 0;
    int debuffIndex = 0;
    // Whether AllZombies renews it on those that have it.
    bool stackDebuff = false;
    bool addZombiesToWatchList = false;
    List<SpawnRef<Zombie>> debuffWatchList;
};

struct AbilityTauntParameter {
    bool basedOnChance = false;
    float chance = 0;
    AbilityTauntTargetType tauntType = AbilityTauntTargetType::Hero;
    Ref<Hero> targetHero;
    Ref<GameObject> targetObject;
    float tauntDuration = 0;
    // Above 0, new zombies are looked for only in every so many frames.
    int frameOptimizer = 0;
};

struct AbilityResetWeaponParameter {
    AbilityWeaponToReset weaponToReset = AbilityWeaponToReset::Ranged;
    bool basedOnChance = false;
    float chance = 0;
};

struct AbilityZombieSpeedModifierParameter {
    Ref<Hero> hero;
    float duration = 0;
    float speedMultiplier = 0;
};

struct AbilityDamageModifierParameter {
    Ref<Hero> hero;
    float duration = 0;
    float damageMultiplier = 0;
};

struct AbilityWeaponEffectParameter {
    Ref<Hero> hero;
    BuffDurationType buffDurationType{};
    float duration = 0;
    const SkillTreeNode* skillTreeNode = nullptr;
};

// An object's flight, with what it does on the way and on arrival.
struct ObjectTransporterParamter {
    Ref<GameObject> objectToMove;
    AbilityObjectMovementType movementType = AbilityObjectMovementType::TimeBased;
    Vec3 startingPosition{};
    Vec3 targetPosition{};
    // For updateRotation; begin it at the start.
    Vec3 previousPosition{};
    float movementSpeed = 0;
    float timeToReachTarget = 0;
    bool hideObjectOnArrival = false;
    bool lookAtTarget = false;
    bool updateRotation = false;
    bool isArrowRotation = false;
    // The height over the flight, from 0 to 1.
    bool useAnimationCurve = false;
    Curve ac;
    float acHeightModifier = 0;
    // Switches both damage and debuff.
    bool applyBehavior = false;
    bool applyDamage = false;
    AbilityDamageParameter damageParameter;
    bool applyDebuff = false;
    AbilityDebuffParamter debuffParamter;
    // Half the box that continuous records reach.
    float positionThresholdOnX = 0;
    float positionThresholdOnZ = 0;
    bool useFrameOptimizer = false;
    int frameOptimizerValue = 0;
    bool attachObjectToBackground = false;
    bool playEffectsOnArrival = false;
    List<AbilityEffectParameter> abilityEffectParameterList;
};

// A pooled object that plays a clip where it lands.
struct AnimatedObjectDropper {
    Ref<GameObject> objectToDrop;
    Vec3 targetPosition{};
    std::string animName;
    float animSpeed = 0;
    float timeBeforeHidingObject = 0;
    bool applyDamageOnDrop = false;
    AbilityDamageParameter abilityDamageParameter;
    bool applyDebuffOnDrop = false;
    AbilityDebuffParamter abilityDebuffParamter;
    bool playEffectsOnDrop = false;
    AbilityEffectParameter abilityEffectParameter;
    bool knockbackZombies = false;
    // The radius of the push.
    float knockbackDistance = 0;
    Ref<Hero> hero;
};
