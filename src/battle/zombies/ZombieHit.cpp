#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Bullet.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/taps/TappingManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/ZombieCommon.h"
#include "battle/zombies/kinds/ZombieCustomBehaviour.h"
#include "battle/zombies/states/DieZombieState.h"
#include "core/util/RandomLists.h"
#include "engine/base/Strings.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/tween/Ease.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTask.h"
#include "tutorial/FtueType.h"
#include "tutorial/TasksManager.h"
#include "ui/sound/SoundManager.h"

namespace {

constexpr float kHitFlashSeconds = 0.2f;
// The outline fades from mid grey at a steady rate, and is black again a little before the light has gone.
constexpr float kOutlineFlashSeconds = 0.15f;
constexpr float kInstantDeathDelay = 0.1f;
constexpr int kTutorialBossHits = 40;
constexpr float kKnockbackDistance = 30;
constexpr float kPushbackDistance = 10;
constexpr float kBossKnockbackFactor = 0.25f;
constexpr float kKnockbackSlowSeconds = 3;
constexpr float kPierceLineLength = 60;

// Nothing outside the first mission.
std::optional<FTUE_Step> FirstMissionStep() {
    if (!MissionManager::instance()->IsFTUEMissionActive() || !FTUEManager::exists()) return std::nullopt;
    return FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission, FTUE_Step{});
}

bool TutorialHoldsFire() {
    return FirstMissionStep() == FTUE_Step::bossKilled && FTUEManager::instance()->blocked;
}

RuleSet* ActiveRules() {
    return LevelManager::instance()->currentGameRules;
}

Vec2 GroundPointOf(const Component& component) {
    const Vec3 position = component.transform().position();
    return {position.x, position.z};
}

void AdvanceKillTasks(const Weapon* weapon) {
    if (!TasksManager::exists()) return;
    TasksManager::Advance("kill_X_zombies");
    FtueTask* weaponTask = TasksManager::instance()->GetTask("use_weapon_type_T_kill_X_zombie");
    if (weaponTask && weapon && weapon->tags.Contains(weaponTask->tag1)) TasksManager::Advance(weaponTask->type);
}

void FireWeaponKillEvents(Hero* hero, Weapon* weapon) {
    using enum BuffEventType;
    SkillsManager& skills = *SkillsManager::instance();
    if (dynamic_cast<MeleeWeapon*>(weapon)) {
        skills.CreateBuffsForEvent(on_any_melee_kill, nullptr, false, hero);
        skills.CreateBuffsForEvent(on_own_melee_kill, hero, false, hero);
        skills.CreateBuffsForEvent(on_other_melee_kill, hero, true, hero);
    }
    if (dynamic_cast<RangedWeapon*>(weapon)) {
        skills.CreateBuffsForEvent(on_own_ranged_kill, hero, false, hero);
    } else if (weapon && hero->specialWeapon == weapon) {
        skills.CreateBuffsForEvent(on_any_special_kill, nullptr, false, hero);
    }
}

void FireKillEvents(const DamageInformation& damageInfo, bool isBoss) {
    using enum BuffEventType;
    Hero* hero = damageInfo.sourceHero;
    SkillsManager& skills = *SkillsManager::instance();
    skills.CheckExpireBuffsForDuration(BuffDurationType::until_kill, hero);
    skills.CreateBuffsForEvent(on_any_kill, nullptr, false, hero);
    skills.CreateBuffsForEvent(on_own_kill, hero);
    skills.CreateBuffsForEvent(on_other_kill, hero, true, hero);
    FireWeaponKillEvents(hero, damageInfo.sourceWeapon);
    if (isBoss) skills.CreateBuffsForEvent(on_boss_kill, nullptr, false, hero);
    const bool abilityIsActive = hero->ability && hero->ability->status == AbilityStatus::ACTIVE;
    if (damageInfo.sourceType == DamageSourceType::Ability || abilityIsActive)
        skills.CreateBuffsForEvent(on_self_ability_kill, hero);
}

void ShowPierceImpact(Weapon* weapon, const Zombie& zombie) {
    if (auto* ranged = dynamic_cast<RangedWeapon*>(weapon)) ranged->PlayImpact(zombie.GetAttackPosition(false));
}

}  // namespace

void Zombie::Hit(Bullet& bullet) {
    bullet.damageInfo.position = bullet.transform().position();
    Hit(bullet.damageInfo);
    TappingManager::instance()->DeselectZombie(this);
}

void Zombie::Hit(DamageInformation damageInfo) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission || !gameObject().activeInHierarchy() || TutorialHoldsFire()) return;
    // In the tournament, effects land before the damage, and so even with a killing hit.
    const bool effectsFirst = mission->gameMode() == GameMode::Crux;
    const bool critical = damageInfo.ragdollDamageHint == RagdollDamageHint::Critical;
    Weapon* weapon = damageInfo.sourceWeapon;
    Hero* hero = damageInfo.sourceHero;
    SkillsManager& skills = *SkillsManager::instance();

    ShowHitFeedback();
    currentState->Hit(damageInfo);
    if (critical && ActiveRules()) ActiveRules()->OnDealtCrit(weapon, this);
    const GVNumber damage = weapon ? damageInfo.damage * weapon->GetDamageMultiplierForTarget(this) : damageInfo.damage;
    Shove shove;
    if (effectsFirst) {
        if (critical) FireCriticalEvents(hero);
        shove = ProcessWeaponEffects(damageInfo);
    }

    TakeDamage(damage);
    if (hero) {
        skills.CreateBuffsForEvent(BuffEventType::on_zombie_hit, hero);
        skills.CreateBuffsForEvent(BuffEventType::on_any_zombie_hit, hero, false, hero);
    }
    if (damage > GVNumber::Zero) DamageManager::instance()->ShowDamageText(damageInfo, GetDamageTextPosition());
    const bool pierces = RollPierce(damageInfo);

    if (currentHp > GVNumber::Zero) {
        skills.CreateDebuffsForZombieEvent(this, BuffEventType::on_zombie_hit, hero);
        if (!effectsFirst) shove = ProcessWeaponEffects(damageInfo);
        if (!effectsFirst && damageInfo.ragdollDamageHint == RagdollDamageHint::Critical) FireCriticalEvents(hero);
    } else if (!IsDead()) {
        Kill(damageInfo);
    }

    ApplyShove(shove, damageInfo);
    if (pierces) Pierce(damageInfo);
    if (weapon && SoundManager::exists()) SoundManager::instance()->PlayZombieHitSound(weapon->weaponType);
    if (FTUEManager::exists()) FTUEManager::instance()->ZombieHit(this);
}

void Zombie::TakeDamage(GVNumber damage) {
    damage *= 1 + GetStateParam(ZombieDebuff::Vulnerable) / 100;
    if (isBoss && FirstMissionStep().value_or(FTUE_Step::endFTUE) <= FTUE_Step::bossKilled)
        damage = hp / kTutorialBossHits;
    currentHp -= damage;
}

void Zombie::FireCriticalEvents(Hero* sourceHero) {
    SkillsManager::instance()->CreateDebuffsForZombieEvent(this, BuffEventType::on_critical_hit, sourceHero);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_critical_hit, sourceHero);
}

void Zombie::Kill(const DamageInformation& damageInfo) {
    currentHp = GVNumber::Zero;
    die->killingDamageInfo = damageInfo;
    AdvanceKillTasks(damageInfo.sourceWeapon);
    RemoveAllAdditiveStates();
    ChangeState(*die);
    ActionPhaseCallbacks::OnZombieKilled.NotifyAction(this, damageInfo);
    if (damageInfo.sourceHero) FireKillEvents(damageInfo, isBoss);
    if (customBehaviour) customBehaviour->ZombieDied();
}

void Zombie::QueueDieByHeroInstantly(Hero* sourceHero) {
    if (gameObject().activeInHierarchy()) StartRoutine(DieByHero(sourceHero));
}

Routine Zombie::DieByHero(Ref<Hero> sourceHero) {
    co_await Seconds(kInstantDeathDelay);
    currentHp = GVNumber::Zero;
    DamageInformation blow;
    blow.damage = 1;
    blow.sourceHero = sourceHero;
    // Not the kind's own Hit: a shield would leave the zombie standing with no health.
    Zombie::Hit(blow);
}

Zombie::Shove Zombie::ProcessWeaponEffects(const DamageInformation& damageInfo) {
    Shove shove;
    if (!damageInfo.weaponEffects) return shove;
    int texts = 0;
    for (const WeaponEffect& effect : *damageInfo.weaponEffects) {
        if (!Chances::Check(effect.chanceToTriggerCurrent / 100) || effect.type == WeaponEffectType::Pierce) continue;
        const ZombieDebuff kind = GetZombieDebuffForWeaponEffect(effect.type);
        ApplyDebuffStates(kind, effect.effectParameter, damageInfo.sourceHero, texts);
        common->PlayDebuffParticle(kind);
        if (kind > ZombieDebuff::None) ++texts;
        shove.knockback |= effect.type == WeaponEffectType::Knockback;
        shove.pushback |= effect.type == WeaponEffectType::Pushback;
    }
    return shove;
}

ZombieDebuff Zombie::GetZombieDebuffForWeaponEffect(WeaponEffectType type) {
    switch (type) {
        case WeaponEffectType::Blind: return ZombieDebuff::Blinded;
        case WeaponEffectType::Vulnerable: return ZombieDebuff::Vulnerable;
        case WeaponEffectType::Freeze: return ZombieDebuff::Frozen;
        case WeaponEffectType::Incapacitate: return ZombieDebuff::Incapacitated;
        case WeaponEffectType::Bleed: return ZombieDebuff::Bleeding;
        case WeaponEffectType::Sedate: return ZombieDebuff::Sedated;
        case WeaponEffectType::Slow: return ZombieDebuff::Slowed;
        case WeaponEffectType::Stun: return ZombieDebuff::Stunned;
        case WeaponEffectType::Cursed: return ZombieDebuff::Random;
        case WeaponEffectType::Zap: return ZombieDebuff::Zapped;
        case WeaponEffectType::Confuse: return ZombieDebuff::Confused;
        case WeaponEffectType::Sleep: return ZombieDebuff::Sleeping;
        case WeaponEffectType::Headbang: return ZombieDebuff::Headbanging;
        case WeaponEffectType::Scared: return ZombieDebuff::Scared;
        case WeaponEffectType::Swoon: return ZombieDebuff::Swooning;
        case WeaponEffectType::Holdup: return ZombieDebuff::Holdup;
        default: return ZombieDebuff::None;
    }
}

void Zombie::ApplyShove(Shove shove, const DamageInformation& damageInfo) {
    if (IsDead() || !(shove.knockback || shove.pushback)) return;
    Hero* hero = damageInfo.sourceHero;
    const float slowPercent = SkillsManager::GetTotalSkillValue(hero, AbilityId::SlowAfterKnockback).ToFloat_Unsafe();
    Knockback(damageInfo.direction, hero, slowPercent / 100, shove.knockback ? kKnockbackDistance : kPushbackDistance);
    if (ActiveRules()) ActiveRules()->OnDealtKnockback(damageInfo.sourceWeapon, this);
}

void Zombie::Knockback(Vec3 direction, Hero* sourceHero, float chanceToSlow, float distance) {
    if (!inPlayArea || IsDead()) return;
    const LevelManager& level = *LevelManager::instance();
    float reach =
        SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(distance, sourceHero, AbilityId::WeaponKnockbackRange)
            .ToFloat_Unsafe();
    if (isBoss) reach *= kBossKnockbackFactor;

    const Vec3 position = transform().position();
    Vec3 landing = position + direction * reach;
    landing.x = std::max(position.x, std::min(landing.x, level.minPositionForTarget));
    landing.y = position.y;
    landing.z = Math::Clamp(landing.z, level.spawnPointDownOffset, level.spawnPointUpOffset);
    knockbackOffset = landing - position;

    if (Chances::Check(chanceToSlow)) ApplyDebuffStates(ZombieDebuff::Slowed, kKnockbackSlowSeconds, sourceHero, 0);
    AddState(CreateDebuffState(ZombieDebuff::Knocked_Back));
    SkillsManager::instance()->CreateDebuffsForZombieEvent(this, BuffEventType::on_zombie_knockback, sourceHero);
}

// The effect that fires leaves the list, which the caller shares, so the shot pierces only once.
bool Zombie::RollPierce(DamageInformation& damageInfo) {
    if (!damageInfo.weaponEffects) return false;
    List<WeaponEffect>& effects = *damageInfo.weaponEffects;
    int fired = -1;
    for (int index = 0; index < effects.count(); ++index) {
        const WeaponEffect& effect = effects[index];
        if (effect.type != WeaponEffectType::Pierce || !Chances::Check(effect.chanceToTriggerCurrent / 100)) continue;
        fired = index;
        damageInfo.ragdollDamageHint = RagdollDamageHint::Headshot;
        if (ActiveRules()) ActiveRules()->OnDealtPierce(damageInfo.sourceWeapon, this);
    }
    if (fired >= 0) effects.RemoveAt(fired);
    return fired >= 0;
}

void Zombie::Pierce(const DamageInformation& damageInfo) {
    if (!damageInfo.sourceHero) return;
    const Vec2 from = GroundPointOf(*damageInfo.sourceHero);
    const Vec2 to = from + Math::Normalized(GroundPointOf(*this) - from) * kPierceLineLength;
    const List<Ref<Zombie>> wave = LevelManager::instance()->activeZombies;
    for (Zombie* other : wave) {
        if (!other || other == this || other->IsDead()) continue;
        Vec2 entry, exit;
        if (BetweenLineAndCircle(GroundPointOf(*other), other->radius, from, to, entry, exit) == 0) continue;
        other->Hit(damageInfo);
        ShowPierceImpact(damageInfo.sourceWeapon, *other);
    }
}

int Zombie::BetweenLineAndCircle(Vec2 centre, float radius, Vec2 point1, Vec2 point2, Vec2& intersection1,
                                 Vec2& intersection2) {
    return DamageManager::BetweenLineAndCircle(centre, radius, point1, point2, intersection1, intersection2);
}

void Zombie::ShowHitFeedback() {
    hitTimer = kHitFlashSeconds;
    PaintHitFlash();
}

void Zombie::UpdateHitFlash(float dt) {
    if (hitTimer <= 0) return;
    hitTimer -= dt;
    PaintHitFlash();
}

void Zombie::PaintHitFlash() {
    const float age = kHitFlashSeconds - hitTimer;
    const float light = 0.5f * (1 - ApplyEase(Ease::OutCubic, age / kHitFlashSeconds));
    const float outline = 0.5f * Math::Clamp01(1 - age / kOutlineFlashSeconds);
    skeleton->material().SetColor("_ColorOverride", {light, light, light, 0});
    skeleton->material().SetColor("_Black", {outline, outline, outline, 1});
}
