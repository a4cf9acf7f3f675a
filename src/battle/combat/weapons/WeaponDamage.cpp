// What one hit of a weapon is worth: the damage cache, criticals and on-hit effects.

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Bullet.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/zombies/Zombie.h"
#include "core/util/RandomLists.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroNumbers.h"
#include "heroes/stats/SkillsManager.h"
#include "state/tuning/GameVars.h"

namespace {

// A shot with several effects looks like the first of these.
constexpr std::array weaponEffectPriorityList{WeaponEffectType::Freeze, WeaponEffectType::Bleed,
                                              WeaponEffectType::Pierce};

}  // namespace

void Weapon::RecalculateCachedValues() {
    if (!_hero || !HeroNumbers::exists()) return;
    const GVNumber upgrade = wpData ? wpData->GetUpgradeMultiplier() : GVNumber(1);
    const GVNumber base = HeroNumbers::instance()->GetHeroDamage(*_hero->data) * GVNumber(baseDamage) * upgrade;
    RefreshEffectChances();

    // Against no zombie, since the result serves them all.
    cachedDamage[0] = SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(base, this, AbilityId::WeaponDamage);
    for (size_t type = 1; type < cachedDamage.size(); ++type) {
        cachedDamage[type] = SkillsManager::GetDamageMultiplierForTargetType(this, static_cast<EnemyType>(type));
    }
    const GVNumber setBonus = _hero->data->CalculateEquipBonus().multiplier;
    for (GVNumber& entry : cachedDamage) entry = entry * setBonus;
    cachedShieldedMultiplier =
        SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(1, this, AbilityId::ShieldedDamage);
    valueCached = true;
}

void Weapon::RefreshEffectChances() {
    const int stars = wpData ? wpData->stars : 1;
    for (WeaponEffect& effect : weaponEffects) effect.chanceToTriggerCurrent = effect.chanceToTrigger * stars;

    const Skill* skill = SkillsManager::instance()->GetSkill(AbilityId::WeaponEffect);
    if (!skill) return;
    for (const WeaponEffect& granted : skill->GetWeaponEffectSkillValue(this)) {
        if (WeaponEffect* own = GetEffect(granted.type)) {
            own->chanceToTriggerCurrent += granted.chanceToTriggerCurrent;
        } else {
            weaponEffects.push_back(granted);
        }
    }
}

GVNumber Weapon::GetDamage(const Zombie* enemy) {
    if (!valueCached) RecalculateCachedValues();
    GVNumber damage = cachedDamage[0];
    for (size_t type = 1; enemy && type < cachedDamage.size(); ++type) {
        if (enemy->IsOfType(static_cast<EnemyType>(type))) damage = damage * cachedDamage[type];
    }
    return _hero && _hero->IsShieldActive() ? damage * cachedShieldedMultiplier : damage;
}

GVNumber Weapon::GetDamagePerSecond() {
    const float seconds = GetTimeBetweenShots();
    return seconds == 0 ? GVNumber::Zero : GetDamage(nullptr) / GVNumber(seconds);
}

GVNumber Weapon::GetCritMultiplier(const Zombie* target, bool& wasCrit) {
    const auto percent = [this](AbilityId id) { return SkillsManager::GetTotalSkillValue(this, id).ToFloat_Unsafe(); };
    float chance = critChance * (wpData ? wpData->stars : 1) + percent(AbilityId::WeaponCritChance);
    if (target && target->isBoss) chance += percent(AbilityId::WeaponCritChanceOnBoss);
    wasCrit = Chances::Check(chance / 100);
    if (!wasCrit) return 1;

    const GVNumber least(GameVars::minCriticalValue);
    const GVNumber raised = SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(1, this, AbilityId::WeaponCritDamage);
    return std::max(least, std::max(least, GVNumber(critValue)) + raised - GVNumber(1));
}

GVNumber Weapon::GetDamageMultiplierForTarget(const Zombie* target) const {
    const AbilityId mechanic = target->isBoss      ? AbilityId::WeaponExtraBossDamage
                               : target->isInHorde ? AbilityId::WeaponExtraHordeDamage
                                                   : AbilityId::WeaponExtraZombieDamage;
    return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(1, this, mechanic);
}

SharedEffects Weapon::GetEffectsWithChances() const {
    DamageInformation shot;
    for (const WeaponEffect& effect : weaponEffects) {
        if (!Chances::Check(effect.chanceToTriggerCurrent / 100)) continue;
        shot.AddEffect({effect.type, 100, effect.effectParameter});
    }
    return shot.weaponEffects;
}

WeaponEffectType Weapon::GetVisualEffectToShow(const SharedEffects& effects) {
    if (!effects) return WeaponEffectType::None;
    for (const WeaponEffectType type : weaponEffectPriorityList) {
        if (std::ranges::count(*effects, type, &WeaponEffect::type) > 0) return type;
    }
    return WeaponEffectType::None;
}

DamageInformation Weapon::RollShot(const Zombie& target, Vec3 position, Vec3 direction, bool isAbilityDamage) {
    bool wasCrit = false;
    const GVNumber damage = GetDamage(&target);
    const GVNumber critical = GetCritMultiplier(&target, wasCrit);
    DamageInformation shot(damage * critical, _hero, position, direction, this, GetEffectsWithChances());
    if (isAbilityDamage) {
        shot.ragdollDamageHint = RagdollDamageHint::Ability;
    } else if (wasCrit) {
        SkillsManager::instance()->CheckExpireBuffsForDuration(BuffDurationType::until_crit, _hero);
        SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_own_crit, _hero, false, _hero);
        shot.ragdollDamageHint = RagdollDamageHint::Critical;
    }
    return shot;
}

// Bullets get a second critical roll here, and the target's factor on top of the one that the zombie applies.
void Weapon::BulletArrived(Bullet& bullet) {
    if (Zombie* target = bullet.target.get()) {
        bool wasCrit = false;
        DamageInformation& hit = bullet.damageInfo;
        hit.damage = hit.damage * GetCritMultiplier(target, wasCrit) * GetDamageMultiplierForTarget(target);
        if (wasCrit) hit.ragdollDamageHint = RagdollDamageHint::Critical;
        target->Hit(bullet);
    }
    bullet.Explode();
    bullet.Release();
}
