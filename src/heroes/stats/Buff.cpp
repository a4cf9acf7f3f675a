/*
 * Gives a buff its value, its one-time action and its end. The value comes from a fixed override,
 * a talent or a trinket, and the last two are asked again on each call. Update counts time down
 * and fires the action of a once buff, while outside events arrive through CheckExpirationTrigger.
 * IsExpired combines the event mark, the hero's state and the rule of the duration type, which may
 * compare the present wave, stage or target with the one remembered at construction.
 */
#include "heroes/stats/Buff.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/stats/BuffActions.h"
#include "heroes/stats/Skill.h"

namespace {

// A talent with one of these mechanics acts a single time, whatever duration type its row gives.
bool AlwaysActsOnce(const Skill* skill) {
    return skill && (skill->skillID == AbilityId::HeroRevive || skill->skillID == AbilityId::ResetAbilityCooldown ||
                     skill->skillID == AbilityId::ResetPowerWeapon);
}

}  // namespace

Buff::Buff(Hero* hero, BuffDurationType durationType, float duration, GVNumber value, ActivatedAbility* ability)
    : hero(hero), overrideValue(value), duration(duration), durationType(durationType), ability(ability) {
    // Unlike the other constructors, this one also works without a level manager; wave and stage
    // then stay 0.
    if (LevelManager::exists()) RememberWaveAndStage();
}

// When the secondary value is asked of a talent without a secondary skill, the buff counts as
// primary but still takes the secondary value. The duration is read once, here, so a later level
// changes the value but not the time left.
Buff::Buff(Hero* hero, const SkillTreeNode& node, ActivatedAbility* ability, bool tryToUseSecondaryValue,
           float multiplier)
    : hero(hero),
      isSecondarySkill(tryToUseSecondaryValue && node.secondarySkill),
      useSecondaryValue(tryToUseSecondaryValue),
      weaponTags(node.weaponTags),
      enemyType(node.enemyType),
      duration(node.GetCurrentDuration()),
      durationType(node.buffDurationType),
      ability(ability),
      skillTreeNode(&node),
      multiplier(multiplier) {
    if (AlwaysActsOnce(isSecondarySkill ? node.secondarySkill : node.skill)) durationType = BuffDurationType::once;
    if (hero) currentTarget = hero->currentTarget.get();
    RememberWaveAndStage();
}

// Members are initialized in the order of their declaration. trinketInstance, which moves the
// pointer away, must stay declared after weaponTags, duration and durationType, which read through
// it.
Buff::Buff(Hero* hero, std::shared_ptr<TrinketInstance> trinket, int abilityIndex)
    : hero(hero),
      weaponTags(trinket->abilities()[abilityIndex].weaponTags),
      duration(trinket->GetAbilityDuration(abilityIndex)),
      durationType(trinket->abilities()[abilityIndex].buffDurationType),
      trinketInstance(std::move(trinket)),
      trinketAbilityIndex(abilityIndex) {
    RememberWaveAndStage();
}

void Buff::RememberWaveAndStage() {
    currentWave = LevelManager::instance()->GetCurrentWave();
    currentLevel = LevelManager::instance()->GetCurrentLevel();
}

GVNumber Buff::GetValue() const {
    if (overrideValue) return *overrideValue;
    if (skillTreeNode) {
        const SkillTreeNode& node = *skillTreeNode;
        // A multiplier of 0.5 turns 10 into 5. Fixed and trinket values are not scaled.
        return GVNumber(useSecondaryValue ? node.GetCurrentSecondaryValue() : node.GetCurrentValue()) * multiplier;
    }
    return trinketInstance ? trinketInstance->GetAbilityValue(trinketAbilityIndex) : 0.f;
}

GVNumber Buff::GetSecondaryValue() const {
    if (overrideValue) return *overrideValue;
    return skillTreeNode ? skillTreeNode->GetCurrentSecondaryValue() : 0.f;
}

// Only these two types use up time. A once buff acts on its first update and, given a duration of
// 5, remains until those 5 seconds are counted down.
void Buff::Update(float dt) {
    if (durationType != BuffDurationType::once && durationType != BuffDurationType::timer) return;
    if (durationType == BuffDurationType::once) ExecuteBuffOnce();
    if (duration > 0) duration = std::max(duration - dt, 0.f);
}

void Buff::ExecuteBuffOnce() {
    // Marked first, so that an action that fails is not tried again every frame.
    if (std::exchange(executed, true) || !hero || !skill) return;
    // An ability's own buff has no tags to check, and null lets RunBuffAction accept whichever
    // weapons the hero carries.
    const TagList* tags = skillTreeNode ? &skillTreeNode->weaponTags : trinketInstance ? &weaponTags : nullptr;
    RunBuffAction(skill->skillID, *hero, GetValue().ToFloat_Unsafe(), tags);
}

void Buff::CheckExpirationTrigger(BuffDurationType durationEvent, const Hero* sourceHero) {
    if (durationType == durationEvent && hero == sourceHero) eventExpired = true;
}

bool Buff::IsExpired() const {
    if (eventExpired) return true;
    // Must come before the test of hero: a buff whose hero has left also finds no hero, but is
    // told apart by the id it still holds.
    if (isPartyWide()) return LifetimeIsOver();
    if (!hero) return true;
    // The reverse of the other types: it holds while the hero is dead and ends when he lives
    // again.
    if (durationType == BuffDurationType::until_alive) return !hero->IsDead();
    return hero->IsDead() || LifetimeIsOver();
}

bool Buff::LifetimeIsOver() const {
    using enum BuffDurationType;
    switch (durationType) {
        case timer: return duration <= 0;
        case once: return executed && duration <= 0;
        case while_ability_active: return !ability || ability->status != AbilityStatus::ACTIVE;
        case during_current_wave: return LevelManager::instance()->GetCurrentWave() != currentWave;
        case during_current_stage: return LevelManager::instance()->GetCurrentLevel() != currentLevel;
        case until_target_change: return hero && hero->currentTarget.get() != currentTarget.get();
        // Other types end by their event or, when the buff belongs to one hero, by his death.
        default: return false;
    }
}
