#pragma once

#include "battle/abilities/AbilityParameters.h"

class AbilityId;
class ActivatedAbility;
class Buff;
class Weapon;

// What the heroes' abilities are put together from. The routines own their record, so each flight hits for itself.
namespace SkillUtils {

// A percentage; 100 always passes.
bool Roll(float chance);
// Alive, and past the entry line.
bool IsAliveInPlay(const Zombie* zombie);
// A copy, so hitting them is safe.
List<Ref<Zombie>> ZombiesInPlay();

// Null for a hero without a special weapon.
Weapon* WeaponFor(const Hero& hero, AbilityDamageType type);
// That weapon's damage, raised by the hero's ability damage; 0 without the weapon.
GVNumber BaseDamage(const Hero& hero, AbilityDamageType weapon, const Zombie* target);
// A hit that counts as an ability's.
DamageInformation AbilityHit(Hero& source, GVNumber damage, Vec3 position, Vec3 direction, RagdollDamageHint hint);
// The ability's base damage times the percentage that the hero's tree and buffs give their ability.
GVNumber BlastDamage(const ActivatedAbility& ability);

// Whether the hero's tree has that node, with a point in it.
bool IsLearnt(const ActivatedAbility& ability, AbilityId id);
// The node's secondary value while its team condition holds, else its value; 0 without the node.
float TeamConditionedValue(const ActivatedAbility& ability, AbilityId id);
// The ability node's chance while its team condition holds, for abilities whose secondary value is taken.
float ChanceIfConditionMet(const ActivatedAbility& ability, float otherwise);
// The node's value times the number of heroes that it counts; 0 without the node.
float TeamScaledValue(const ActivatedAbility& ability, AbilityId id);
// The record of a downward blow with a percentage of a weapon's damage. The effect that it shows on each victim lasts
// until the use ends at the longest.
AbilityDamageParameter Strike(ActivatedAbility& ability, AbilityTargetType targetType, AbilityDamageType weapon,
                              float percent, GameObject* effect);

// Continuous targets need the mover.
void ApplyAbilityDamage(AbilityDamageParameter& p, const ObjectTransporterParamter* mover = nullptr);
void ApplyDebuffToZombie(AbilityDebuffParamter& p, const ObjectTransporterParamter* mover = nullptr);
// To all that are alive and in play, also those that have it already.
void DebuffWave(Hero& source, ZombieDebuff debuff, float parameter);
// Aims two single-zombie records at the zombie and applies them.
void HitAndDebuff(Zombie& zombie, AbilityDamageParameter& damage, AbilityDebuffParamter& debuff);
// Gives the debuff, for the active duration, to each zombie without it that has crossed its patterned entry line.
void CatchEnteringZombies(const ActivatedAbility& ability, ZombieDebuff debuff);
void KnockBackZombie(Zombie& zombie, AbilityKnockBackParameter& k);
Ref<ParticleSystem> PlayParticleEffects(const AbilityEffectParameter& e);

Routine MoveObject(ObjectTransporterParamter t);
void ApplyDynamicDamageOrDebuff(ObjectTransporterParamter& t);
void ApplyDamageOrDebuffOnArrival(ObjectTransporterParamter& t);
void UpdateRotation(ObjectTransporterParamter& t);
Routine DropItem(AnimatedObjectDropper d);
// Given the ability's own list, the zombies are also let go when the ability ends first.
Routine TauntAllZombies(AbilityTauntParameter p, TauntedZombies& taunted);

// Keeps the hero in the ranged state, with a full magazine, until their forcedState is cleared.
void HoldToGun(Hero& hero);
// The same, firing at that rate, until EndRapidFire.
void BeginRapidFire(Hero& hero, float secondsPerShot);
void EndRapidFire(Hero& hero);

void ResetAllWeapons(const AbilityResetWeaponParameter& r);
void ModifyZombieSpeed(const AbilityZombieSpeedModifierParameter& p);
// For the whole party.
void ModifyWeaponDamage(const AbilityDamageModifierParameter& p);
void AddWeaponEffects(const AbilityWeaponEffectParameter& p);
// That of one of the hero's talents, for the active duration.
void LendWeaponEffect(const ActivatedAbility& ability, AbilityId talent);

// The node of the source's tree that a buff names. It says which weapons the buff is for, and which effect they gain.
enum class BuffNode { Ability, NextTalent };

// Post "InvalidateCache" after the last of a batch.
Buff& AddBuff(Hero& source, Hero& receiver, AbilityId mechanic, float value, BuffDurationType durationType,
              float duration, BuffNode node = BuffNode::Ability);
// One for each hero, for the active duration. It posts "InvalidateCache".
void BuffSquad(const ActivatedAbility& ability, AbilityId mechanic, float value, BuffNode node = BuffNode::Ability);

}  // namespace SkillUtils
