/*
 * Builds the damage and the confusion once from an ability's nodes, then deals both to a zombie at
 * most once between two calls of StartOver.
 */
#include "abilities/blasts/ConfusingStrike.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

ConfusingStrike::ConfusingStrike(ActivatedAbility& ability, GameObject* effect)
    : damage(SkillUtils::Strike(ability, AbilityTargetType::SingleZombie, AbilityDamageType::PrimaryDamage,
                                ability.NodeValue(AbilityId::HeroAbility), effect)),
      confusion{.debuffToApply = ZombieDebuff::Confused,
                .targetType = AbilityTargetType::SingleZombie,
                .basedOnChance = true,
                .chance = ability.NodeChance(AbilityId::AbilityPowerModifier),
                .sourceHero = &ability.hero()} {
    damage.playEffectOnDamage = effect != nullptr;
}

void ConfusingStrike::HitOnce(Zombie& zombie) {
    if (hitZombies.Contains(&zombie)) return;
    // Noted before the blow, so that a further call for the same zombie during the hit would
    // already be passed over.
    hitZombies.push_back(&zombie);
    SkillUtils::HitAndDebuff(zombie, damage, confusion);
}
