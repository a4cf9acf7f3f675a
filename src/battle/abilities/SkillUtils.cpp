/*
 * Gives hero abilities their shared building blocks: choosing zombies, working out damage,
 * striking, debuffing, knocking back, moving objects, taunting and handing out buffs. An ability
 * fills a parameter struct and passes it in, and the struct also serves as memory, since its lists
 * of zombies already hit, debuffed or pushed grow with the calls. Those structs therefore go by
 * reference and must be kept between calls that belong together. The routines that run over
 * several frames take theirs by value instead, so each flight or drop has its own memory.
 * MoveObject ties much of this together, applying damage and debuffs either in each checked frame
 * or once on arrival.
 */
#include "battle/abilities/SkillUtils.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "core/pools/PoolManager.h"
#include "core/util/RandomLists.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/tween/Animator.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"

namespace SkillUtils {

namespace {

constexpr float kDropPushDistance = 25;
// A taunt lets go this long before its time is up.
constexpr float kTauntLeadSeconds = 0.2f;

// Returns a copy, so a loop over it is not disturbed when a hit or a debuff changes activeZombies
// on the way.
List<Ref<Zombie>> Wave() {
    return LevelManager::instance()->activeZombies;
}

// The thresholds are half-widths around the object and the edge is outside: with 10 on x, an
// offset of 9.9 is in and 10 is out. Height plays no part, so an object high in its arc still
// reaches the zombies below.
bool IsInBox(const Zombie& zombie, const ObjectTransporterParamter& mover) {
    const Vec3 offset = zombie.transform().position() - mover.objectToMove->transform().position();
    return std::abs(offset.x) < mover.positionThresholdOnX && std::abs(offset.z) < mover.positionThresholdOnZ;
}

bool IsEveryNthFrame(int n) {
    // Zero or less means each frame, which also keeps the remainder from dividing by zero. With 3,
    // frames 0, 3 and 6 pass.
    return n <= 0 || Time::frame() % n == 0;
}

// Both modifiers are percentages, the extra one on top of the first: a base of 100 with a
// damageModifier of 150 gives 150, and an extraDamageModifier of 100 doubles that to 300. The base
// is worked out against p.targetZombie, once per call of ApplyAbilityDamage, so a whole wave takes
// the same hit.
DamageInformation MakeHit(const AbilityDamageParameter& p) {
    GVNumber damage = BaseDamage(*p.hero, p.abilityDamageType, p.targetZombie) * (p.damageModifier / 100);
    if (p.applyExtraDamage) damage += damage * (p.extraDamageModifier / 100);

    DamageInformation hit(damage, p.hero, p.damageLocation, p.damageDirection);
    hit.sourceType = p.damageSourceType;
    hit.ragdollDamageHint = p.ragdollDamageHint;
    return hit;
}

// Takes the effect by value, so the caller's targetPosition stays as it was.
void PlayAt(AbilityEffectParameter effect, Vec3 position) {
    effect.targetPosition = position;
    PlayParticleEffects(effect);
}

void ShowDamageEffects(const AbilityDamageParameter& p, const Zombie& zombie) {
    const Vec3 position = zombie.transform().position();
    // The list, when it has entries, replaces the single effect and is not added to it.
    if (p.abilityEffectParameterList.empty()) return PlayAt(p.abilityEffectParameter, position);
    for (const AbilityEffectParameter& effect : p.abilityEffectParameterList) PlayAt(effect, position);
}

void ApplyBehaviour(ObjectTransporterParamter& t, bool inFlight) {
    if (!t.applyBehavior) return;
    // The target type alone decides the moment: the continuous type is due in flight, the others
    // on arrival. Damage and debuff are judged apart, so an object can hurt what it passes and
    // debuff the whole wave when it lands.
    const auto isDue = [inFlight](AbilityTargetType type) {
        return inFlight == (type == AbilityTargetType::Continuous_X_Z_Axes_Verification);
    };
    if (t.applyDamage && isDue(t.damageParameter.targetType)) ApplyAbilityDamage(t.damageParameter, &t);
    if (t.applyDebuff && isDue(t.debuffParamter.targetType)) ApplyDebuffToZombie(t.debuffParamter, &t);
}

// A chance that a flight takes sixty times a second, for this frame.
float ChanceInFrame(float chance) {
    constexpr float kRollsPerSecond = 60;
    // Makes the odds independent of the frame rate. A chance of 10 in a frame of 1/30 s stands for
    // two rolls: 1 - 0.9 * 0.9 = 0.19, so 19 is returned. The cap at 1 keeps the base of the power
    // from going negative, and a frame of no length gives 0.
    return 100 * (1 - std::pow(1 - std::min(chance / 100, 1.0f), kRollsPerSecond * Time::delta()));
}

// Measured from the x axis towards y, between -180 and 180; z is ignored, and a zero vector gives
// 0.
float DegreesOf(Vec3 direction) {
    return std::atan2(direction.y, direction.x) / Math::kDegToRad;
}

}  // namespace

// Takes a percentage, while Chances::Check is given a fraction: 25 becomes 0.25.
bool Roll(float chance) {
    return Chances::Check(chance / 100);
}

bool IsAliveInPlay(const Zombie* zombie) {
    // Despite its name, minPositionForTarget is an upper limit here: a zombie counts only while
    // its x is below it.
    return zombie && !zombie->IsDead() &&
           zombie->transform().position().x < LevelManager::instance()->minPositionForTarget;
}

List<Ref<Zombie>> ZombiesInPlay() {
    List<Ref<Zombie>> zombies = Wave();
    // Null entries go as well, so callers can dereference what is left.
    zombies.RemoveIf([](const Zombie* zombie) { return !IsAliveInPlay(zombie); });
    return zombies;
}

// Types other than special and melee, PrimaryDamage among them, mean the ranged weapon. The result
// may be null, and the callers here check for that.
Weapon* WeaponFor(const Hero& hero, AbilityDamageType type) {
    if (type == AbilityDamageType::SpecialDamage) return hero.specialWeapon;
    if (type == AbilityDamageType::MeleeDamage) return hero.meleeWeapon;
    return hero.rangedWeapon;
}

GVNumber BaseDamage(const Hero& hero, AbilityDamageType weapon, const Zombie* target) {
    Weapon* held = WeaponFor(hero, weapon);
    if (!held) return GVNumber::Zero;
    return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(held->GetDamage(target), &hero, AbilityId::AbilityDamage,
                                                               target);
}

DamageInformation AbilityHit(Hero& source, GVNumber damage, Vec3 position, Vec3 direction, RagdollDamageHint hint) {
    DamageInformation hit(damage, &source, position, direction);
    hit.sourceType = DamageSourceType::Ability;
    hit.ragdollDamageHint = hint;
    return hit;
}

GVNumber BlastDamage(const ActivatedAbility& ability) {
    const GVNumber percent = SkillsManager::GetSkillTreeAndBuffsValue(&ability.hero(), AbilityId::HeroAbility);
    // The skill value is a percentage of the base damage, so 250 gives two and a half times the
    // base. No target is passed, which leaves one figure for the whole blast.
    return ability.GetBaseAbilityDamage(nullptr) * (percent.ToFloat_Unsafe() / 100);
}

bool IsLearnt(const ActivatedAbility& ability, AbilityId id) {
    const SkillTreeNode* node = ability.GetNode(id);
    return node && node->currentLevel > 0;
}

float TeamConditionedValue(const ActivatedAbility& ability, AbilityId id) {
    SkillTreeNode* node = ability.GetNode(id);
    if (!node) return 0;
    // The secondary value replaces the normal one when the team condition holds; the two are not
    // added.
    return Skill::CheckSecondaryTeamConditionForNode(*node) ? node->GetCurrentSecondaryValue()
                                                            : node->GetCurrentValue();
}

float ChanceIfConditionMet(const ActivatedAbility& ability, float otherwise) {
    SkillTreeNode* node = ability.GetNode(AbilityId::HeroAbility);
    // The fallback covers both a missing node and a condition that is not met.
    return node && Skill::CheckSecondaryTeamConditionForNode(*node) ? node->GetCurrentChance() : otherwise;
}

float TeamScaledValue(const ActivatedAbility& ability, AbilityId id) {
    const SkillTreeNode* node = ability.GetNode(id);
    if (!node) return 0;
    // Starts at 1 because the check writes its result through this variable; if it leaves it
    // alone, the plain value is returned.
    float multiplier = 1;
    Skill::CheckTeamConditionForNode(*node, multiplier);
    return node->GetCurrentValue() * multiplier;
}

// Fills in what ability hits have in common. The caller still has to add damagePosition and
// damageRadius for an area, or targetZombie for a single zombie. The result points into the
// ability, at its hero and objectsToRelease, so it must not outlive it.
AbilityDamageParameter Strike(ActivatedAbility& ability, AbilityTargetType targetType, AbilityDamageType weapon,
                              float percent, GameObject* effect) {
    return {.targetType = targetType,
            .hero = &ability.hero(),
            .damageDirection = {0, -1, 0},
            .damageModifier = percent,
            .abilityDamageType = weapon,
            .damageSourceType = DamageSourceType::Ability,
            .ragdollDamageHint = RagdollDamageHint::Ability,
            .playEffectOnDamage = true,
            .abilityEffectParameter = {.effectToPlay = effect, .usedParticles = &ability.objectsToRelease}};
}

// The mover is dereferenced for the continuous type and may be null for the others. Those struck
// are noted in p.hitZombies, so unless allowDamageStacking is set, a later wave or in-flight call
// with the same p passes them over.
void ApplyAbilityDamage(AbilityDamageParameter& p, const ObjectTransporterParamter* mover) {
    // Without damage the call does nothing at all: no knockback, no effects and no entry in
    // hitZombies.
    if (p.damageModifier <= 0) return;
    DamageInformation hit = MakeHit(p);
    List<Ref<Zombie>> struck;
    const auto isOpen = [&p](Zombie* zombie) { return p.allowDamageStacking || !p.hitZombies.Contains(zombie); };
    const auto remember = [&p](Zombie* zombie) {
        if (!p.hitZombies.Contains(zombie)) p.hitZombies.push_back(zombie);
    };
    const auto strike = [&](Zombie* zombie) {
        zombie->Hit(hit);
        remember(zombie);
        if (p.knockbackHitZombie) KnockBackZombie(*zombie, p.abilityKnockBackParameter);
        struck.push_back(zombie);
    };

    switch (p.targetType) {
        case AbilityTargetType::AllZombies:
            for (Zombie* zombie : Wave()) {
                if (IsAliveInPlay(zombie) && isOpen(zombie)) strike(zombie);
            }
            break;
        case AbilityTargetType::Continuous_X_Z_Axes_Verification:
            for (Zombie* zombie : Wave()) {
                if (zombie && IsInBox(*zombie, *mover) && isOpen(zombie)) strike(zombie);
            }
            break;
        case AbilityTargetType::AreaOfEffect:
            hit.position = p.damagePosition;
            // DealDamageAoE picks and hits the zombies itself, so neither the stacking check nor
            // the knockback in strike applies to an area.
            DamageManager::instance()->DealDamageAoE(hit, p.damageRadius, &struck);
            for (Zombie* zombie : struck) remember(zombie);
            struck.clear();
            for (Zombie* zombie : p.hitZombies) struck.push_back(zombie);
            break;
        case AbilityTargetType::SingleZombie:
            // Skips the stacking check: a caller that names its zombie may hit it again with the
            // same parameters.
            if (IsAliveInPlay(p.targetZombie)) strike(p.targetZombie.get());
            break;
    }
    if (!p.playEffectOnDamage) return;
    for (const Zombie* zombie : struck) {
        if (zombie) ShowDamageEffects(p, *zombie);
    }
}

void ApplyDebuffToZombie(AbilityDebuffParamter& p, const ObjectTransporterParamter* mover) {
    const bool inFlight = p.targetType == AbilityTargetType::Continuous_X_Z_Axes_Verification;
    // Without individual checks one roll decides for all the targets of this call. An in-flight
    // debuff is tried again and again, so its chance is first scaled to the length of the frame.
    if (p.basedOnChance && !p.checkChanceIndividually && !Roll(inFlight ? ChanceInFrame(p.chance) : p.chance)) return;
    const auto give = [&p](Zombie* zombie) {
        // Listed before the individual roll, so a zombie that escapes is not rolled for again in
        // the next frames of the flight.
        if (p.addZombiesToWatchList) p.debuffWatchList.push_back(zombie);
        if (p.basedOnChance && p.checkChanceIndividually && !Roll(p.chance)) return;
        zombie->ApplyDebuffStates(p.debuffToApply, p.debuffDuration, p.sourceHero, p.debuffIndex);
    };

    if (p.targetType == AbilityTargetType::AreaOfEffect) return;
    if (p.targetType == AbilityTargetType::SingleZombie) {
        if (IsAliveInPlay(p.targetZombie) && !p.targetZombie->HasEffect(p.debuffToApply)) give(p.targetZombie);
        return;
    }
    const bool everyone = p.targetType == AbilityTargetType::AllZombies;
    for (Zombie* zombie : ZombiesInPlay()) {
        if (!everyone && !IsInBox(*zombie, *mover)) continue;
        // A zombie that already has the debuff is left out; stackDebuff lifts this for the whole
        // wave only, not for a flight.
        if (zombie->HasEffect(p.debuffToApply) && !(everyone && p.stackDebuff)) continue;
        if (!p.addZombiesToWatchList || !p.debuffWatchList.Contains(zombie)) give(zombie);
    }
}

// Does not ask whether a zombie is in play or already has the debuff, so those still on their way
// in are given it too.
void DebuffWave(Hero& source, ZombieDebuff debuff, float parameter) {
    for (Zombie* zombie : Wave()) zombie->ApplyDebuffStates(debuff, parameter, &source, 0);
}

void HitAndDebuff(Zombie& zombie, AbilityDamageParameter& damage, AbilityDebuffParamter& debuff) {
    // Written into the caller's structs, and read as the target only if both have the type
    // SingleZombie. The hit comes first, so a zombie it kills is then refused the debuff.
    damage.targetZombie = debuff.targetZombie = &zombie;
    ApplyAbilityDamage(damage);
    ApplyDebuffToZombie(debuff);
}

void CatchEnteringZombies(const ActivatedAbility& ability, ZombieDebuff debuff) {
    // Walks the full list and not ZombiesInPlay, because the entry position depends on the
    // zombie's index there and a filtered list would shift it. Meant to be called repeatedly:
    // HasEffect keeps those already caught from being debuffed anew.
    const List<Ref<Zombie>>& zombies = LevelManager::instance()->activeZombies;
    for (int index = 0; index < zombies.count(); ++index) {
        Zombie& zombie = *zombies[index];
        if (zombie.IsDead() || zombie.HasEffect(debuff)) continue;
        if (zombie.transform().position().x < ActivatedAbility::GetPatternedZombieEntryPositionOnX(index))
            zombie.ApplyDebuffStates(debuff, ability.GetActiveDurationTime(), &ability.hero(), 0);
    }
}

void KnockBackZombie(Zombie& zombie, AbilityKnockBackParameter& k) {
    // A failed roll is not remembered, so the zombie may be pushed at a later call; once pushed,
    // it is left alone for as long as this parameter is used.
    if ((k.basedOnChance && !Roll(k.chance)) || k.knockedBackZombiesWatchList.Contains(&zombie)) return;
    const Vec3 direction = Ground::Direction(k.sourceHero->transform().position(), zombie.transform().position());
    zombie.Knockback(direction, k.sourceHero, k.chanceToSlow, k.distance);
    k.knockedBackZombiesWatchList.push_back(&zombie);
}

Ref<ParticleSystem> PlayParticleEffects(const AbilityEffectParameter& e) {
    const Ref<GameObject> effect = e.usedParticles->Take(e.effectToPlay);
    if (e.attachToBackground) BackgroundChooser::TempAttach(effect);
    // A scale of 0 means unset and keeps the scale that the pooled object has.
    if (e.particlesScale != 0) effect->transform().SetLocalScale(Vec3(e.particlesScale));
    // Following needs a valid bone; without one the effect stays at targetPosition even if
    // followTarget is set.
    if (e.followTarget && e.boneToFollow) {
        effect->transform().SetPosition(e.boneToFollow.worldPosition());
        EffectsManager::instance()->AddFollowTransforms({&effect->transform(), e.targetTransform, e.boneToFollow});
    } else {
        effect->transform().SetPosition(e.targetPosition);
    }
    return PlayPooledParticles(*effect);
}

Routine MoveObject(ObjectTransporterParamter t) {
    // The ability's clean-up may hand the object to someone else in mid-flight.
    const SpawnRef<Transform> body = &t.objectToMove->transform();
    const auto isOurs = [&body] { return body && body->gameObject().activeSelf(); };
    // By speed, 300 units at 100 a second take 3 seconds. The distance counts from where the
    // object is now but the path starts at startingPosition, so the object should already stand
    // there for the speed to hold.
    const float flightTime = t.movementType == AbilityObjectMovementType::TimeBased
                                 ? t.timeToReachTarget
                                 : glm::distance(body->position(), t.targetPosition) / t.movementSpeed;
    for (float elapsed = 0; elapsed < flightTime;) {
        elapsed += Time::delta();
        const float progress = elapsed / flightTime;
        // The last frame may overshoot: 1.05 of the way is held to 1 here, so the object stops on
        // the target.
        Vec3 position = glm::mix(t.startingPosition, t.targetPosition, std::min(progress, 1.0f));
        if (t.useAnimationCurve) position.y += t.ac.Evaluate(progress) * t.acHeightModifier;
        // Moved before damage is applied, since IsInBox reads the object's position.
        body->SetPosition(position);
        if (t.lookAtTarget) body->LookAt(t.targetPosition);
        // Sets all three angles and so overrides LookAt when both are switched on.
        if (t.updateRotation) UpdateRotation(t);
        if (!t.useFrameOptimizer || IsEveryNthFrame(t.frameOptimizerValue)) ApplyDynamicDamageOrDebuff(t);
        co_await NextFrame();
        // Checked straight after each wait, before the object is touched again. If it was taken
        // away, the flight ends with no arrival damage or effects.
        if (!isOurs()) co_return;
    }

    ApplyDamageOrDebuffOnArrival(t);
    if (t.hideObjectOnArrival) {
        PoolManager::Release(t.objectToMove);
    } else if (t.attachObjectToBackground) {
        BackgroundChooser::TempAttach(t.objectToMove);
    }
    if (t.playEffectsOnArrival) {
        for (const AbilityEffectParameter& effect : t.abilityEffectParameterList) {
            // The delays add up: two effects with 0.5 each play 0.5 and 1 second after arrival.
            if (effect.delayBeforePlayingEffect > 0) co_await Seconds(effect.delayBeforePlayingEffect);
            PlayParticleEffects(effect);
        }
    }
    co_await NextFrame();
}

void ApplyDynamicDamageOrDebuff(ObjectTransporterParamter& t) {
    ApplyBehaviour(t, true);
}

void ApplyDamageOrDebuffOnArrival(ObjectTransporterParamter& t) {
    ApplyBehaviour(t, false);
}

void UpdateRotation(ObjectTransporterParamter& t) {
    Transform& body = t.objectToMove->transform();
    if (t.isArrowRotation) {
        const Camera& camera = *Camera::main();
        // An arrow is aimed by the angle seen on screen, so both points are projected first. A
        // target directly above gives 90 degrees and thus an x angle of -90.
        const Vec3 onScreen = camera.WorldToScreenPoint(t.targetPosition) - camera.WorldToScreenPoint(body.position());
        body.SetEulerAngles({-DegreesOf(onScreen), 90, 0});
    } else {
        // Otherwise the object faces the way it moved since the last call, so the same t must be
        // passed each time: a step of (1, 1) gives 45 degrees.
        body.SetEulerAngles({0, 0, DegreesOf(body.position() - t.previousPosition)});
        t.previousPosition = body.position();
    }
}

Routine DropItem(AnimatedObjectDropper d) {
    const SpawnRef<Transform> body = &d.objectToDrop->transform();
    const Ref<Animator> animator = d.objectToDrop->GetComponentInChildren<Animator>();
    animator->Play(d.animName);
    animator->SetSpeed(d.animSpeed);
    body->SetPosition(d.targetPosition);
    BackgroundChooser::TempAttach(d.objectToDrop);

    // Damage, debuff and push land at once, without waiting for the drop animation or the effect's
    // delay.
    if (d.applyDamageOnDrop) ApplyAbilityDamage(d.abilityDamageParameter);
    if (d.applyDebuffOnDrop) ApplyDebuffToZombie(d.abilityDebuffParamter);
    if (d.knockbackZombies) {
        DamageManager::instance()->KnockbackZombiesFromPosition(d.hero, d.targetPosition, d.knockbackDistance,
                                                                kDropPushDistance);
    }
    if (d.playEffectsOnDrop) {
        co_await Seconds(d.abilityEffectParameter.delayBeforePlayingEffect);
        PlayAt(d.abilityEffectParameter, d.targetPosition);
    }
    // Counted from the effect, if there is one: a delay of 0.5 and a hiding time of 2 keep the
    // object for 2.5 seconds.
    co_await Seconds(d.timeBeforeHidingObject);
    // The object may have gone during the waits, and then it must not be released a second time.
    if (body) PoolManager::Release(d.objectToDrop);
}

// The caller keeps `taunted`, which must live until the routine is over. It is released when time
// runs out and also when the target falls, but not after a failed roll, which taunts nobody.
Routine TauntAllZombies(AbilityTauntParameter p, TauntedZombies& taunted) {
    if (p.basedOnChance && !Roll(p.chance)) co_return;
    const bool toHero = p.tauntType == AbilityTauntTargetType::Hero;
    // Asked again before each round, because the target is dereferenced below and may vanish
    // between frames.
    const auto targetStands = [&] { return toHero ? p.targetHero && !p.targetHero->IsDead() : bool(p.targetObject); };
    for (float elapsed = 0; elapsed < p.tauntDuration - kTauntLeadSeconds && targetStands();) {
        elapsed += Time::delta();
        if (IsEveryNthFrame(p.frameOptimizer)) {
            // Reads the current list each time, so zombies that arrive during the taunt are drawn
            // in too.
            for (Zombie* zombie : LevelManager::instance()->activeZombies) {
                if (toHero) {
                    taunted.Taunt(*zombie, *p.targetHero);
                } else {
                    taunted.Taunt(*zombie, *p.targetObject);
                }
            }
        }
        co_await NextFrame();
    }
    taunted.Release();
}

void HoldToGun(Hero& hero) {
    // Set before the change of state, so that the forced state is already in place when the hero
    // picks the default one.
    hero.forcedState = hero.rangedState;
    hero.ChangeToDefaultState();
    RangedWeapon& gun = *hero.rangedWeapon;
    // Hidden first and then equipped; the other way round the gun would be hidden too.
    hero.HideAllWeapons(true);
    hero.EquipWeaponInstant(&gun);
    gun.ammoCurrent = gun.GetAmmoCapacity();
}

void BeginRapidFire(Hero& hero, float secondsPerShot) {
    HoldToGun(hero);
    hero.rangedState->SetForcedTimeBetweenShots(secondsPerShot);
    // The running timer is reset as well, so the first shot does not wait out the old interval.
    hero.rangedWeapon->ResetFireTimer(secondsPerShot);
}

// Undoes the forced state and interval of BeginRapidFire; the gun stays equipped and its
// ammunition is left as it is.
void EndRapidFire(Hero& hero) {
    hero.forcedState = nullptr;
    hero.rangedState->SetForcedTimeBetweenShots(-1);
}

void ResetAllWeapons(const AbilityResetWeaponParameter& r) {
    // One roll for the whole party, not one for each hero.
    if (r.basedOnChance && !Roll(r.chance)) return;
    const bool ranged = r.weaponToReset == AbilityWeaponToReset::Ranged;
    for (const Hero* hero : Party()) {
        Weapon* weapon = WeaponFor(*hero, ranged ? AbilityDamageType::PrimaryDamage : AbilityDamageType::SpecialDamage);
        if (weapon) weapon->InstantReload();
    }
}

// The receiver gets the buff, while the source supplies the ability and the skill tree node behind
// it. Callers here post InvalidateCache themselves, once after the last buff, and may still alter
// the returned buff before that.
Buff& AddBuff(Hero& source, Hero& receiver, AbilityId mechanic, float value, BuffDurationType durationType,
              float duration, BuffNode node) {
    // Only a buff that lasts as long as the ability is tied to it; the others get null and go by
    // their duration type.
    ActivatedAbility* ability = durationType == BuffDurationType::while_ability_active ? source.ability.get() : nullptr;
    const auto buff = std::make_shared<Buff>(&receiver, durationType, duration, value, ability);
    const int index = SkillTree::kAbilityIndex + (node == BuffNode::NextTalent ? 1 : 0);
    buff->skillTreeNode = &source.data->skillTree().skills[index];
    SkillsManager::instance()->GetSkill(mechanic)->AddBuff(buff);
    return *buff;
}

void BuffSquad(const ActivatedAbility& ability, AbilityId mechanic, float value, BuffNode node) {
    const float seconds = ability.GetActiveDurationTime();
    for (Hero* member : Party())
        AddBuff(ability.hero(), *member, mechanic, value, BuffDurationType::timer, seconds, node);
    NotificationCenter::PostNotification("InvalidateCache", &ability.hero());
}

void ModifyZombieSpeed(const AbilityZombieSpeedModifierParameter& p) {
    AddBuff(*p.hero, *p.hero, AbilityId::ZombieSpeed, p.speedMultiplier, BuffDurationType::timer, p.duration);
    NotificationCenter::PostNotification("InvalidateCache");
}

void ModifyWeaponDamage(const AbilityDamageModifierParameter& p) {
    for (Hero* member : Party())
        AddBuff(*p.hero, *member, AbilityId::WeaponDamage, p.damageMultiplier, BuffDurationType::timer, p.duration);
    NotificationCenter::PostNotification("InvalidateCache", p.hero);
}

void AddWeaponEffects(const AbilityWeaponEffectParameter& p) {
    for (Hero* member : Party()) {
        Buff& buff = AddBuff(*p.hero, *member, AbilityId::WeaponEffect, 0, p.buffDurationType, p.duration);
        // Replaces the node that AddBuff chose. The buff's value is 0, so the node is what tells
        // the effect, and it must be set before the notification.
        buff.skillTreeNode = p.skillTreeNode;
    }
    NotificationCenter::PostNotification("InvalidateCache", p.hero);
}

void LendWeaponEffect(const ActivatedAbility& ability, AbilityId talent) {
    AddWeaponEffects({.hero = &ability.hero(),
                      .buffDurationType = BuffDurationType::timer,
                      .duration = ability.GetActiveDurationTime(),
                      .skillTreeNode = ability.GetNode(talent)});
}

}  // namespace SkillUtils
