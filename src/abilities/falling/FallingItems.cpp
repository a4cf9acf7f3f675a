#include "abilities/falling/FallingItems.h"

#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/util/RandomLists.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

namespace FallingItems {

namespace {

constexpr float kFallSeconds = 0.6f;
constexpr float kLyingSeconds = 4;
constexpr float kSecondsAfterBigItem = 1;
constexpr float kPushDistance = 25;
constexpr float kRowSpread = 5;

GVNumber ShareOfBaseDamage(const ActivatedAbility& ability, float percent) {
    return ability.GetBaseAbilityDamage(nullptr) * (percent / 100);
}

Routine DropItem(ActivatedAbility& ability, Shower shower, Item item, GVNumber damage) {
    const Vec3 point = Aim();
    Show(ability, *ability.pooledObjects.Take(RandomItem(item.templates)), item.animName, point,
         kFallSeconds + kLyingSeconds);
    co_await Seconds(kFallSeconds);

    ability.PlayParticlesInstant(item.impactParticles, point);
    SoundManager::instance()->PlaySound(item.impactSound);
    const List<Ref<Zombie>> hitZombies = Crush(ability.hero(), damage, point, shower.radius);
    int textRow = 0;
    for (const auto& [debuff, parameter, chance] : shower.debuffs) {
        if (!SkillUtils::Roll(chance)) continue;
        for (Zombie* zombie : hitZombies) zombie->ApplyDebuffStates(debuff, parameter, &ability.hero(), textRow);
        ++textRow;
    }
}

}  // namespace

void Show(ActivatedAbility& ability, GameObject& item, const std::string& animName, Vec3 point, float seconds,
          float animSpeed) {
    ability.StartRoutine(SkillUtils::DropItem({.objectToDrop = &item,
                                               .targetPosition = point,
                                               .animName = animName,
                                               .animSpeed = animSpeed,
                                               .timeBeforeHidingObject = seconds}));
}

List<Ref<Zombie>> Crush(Hero& hero, GVNumber damage, Vec3 point, float radius) {
    DamageManager& damageManager = *DamageManager::instance();
    List<Ref<Zombie>> hitZombies;
    damageManager.DealDamageAoE(SkillUtils::AbilityHit(hero, damage, point, {0, -1, 0}, RagdollDamageHint::Ability),
                                radius, &hitZombies);
    damageManager.KnockbackZombiesFromPosition(&hero, point, radius, kPushDistance);
    return hitZombies;
}

Vec3 Aim() {
    return LevelManager::instance()->AcquireTargetForAOE(true, false);
}

float NearRowOf(const Hero* hero) {
    return (hero ? hero->transform().position().z : 0) + Random::Range(-kRowSpread, kRowSpread);
}

float Pause() {
    return Random::Range(0.2f, 0.6f);
}

bool CanFall() {
    return !BackgroundChooser::instance()->backgroundIsMoving;
}

Routine StartPiano(ActivatedAbility& ability, Shower shower) {
    const AbilityId talent = AbilityId::AbilityPowerModifier2;
    const int extraItems = static_cast<int>(ability.NodeValue(talent));
    ability.StartRoutine(
        DropItem(ability, shower, shower.big, ShareOfBaseDamage(ability, ability.NodeValue(AbilityId::HeroAbility))));
    co_await Seconds(kSecondsAfterBigItem);
    for (int i = 0; i < extraItems; ++i) {
        const GVNumber itemDamage = ShareOfBaseDamage(ability, ability.NodeSecondaryValue(talent));
        co_await Seconds(Pause());
        // Kept for the next wave.
        co_await Until(CanFall);
        ability.StartRoutine(DropItem(ability, shower, shower.small, itemDamage));
    }
}

Routine StartRaining(ActivatedAbility& ability, Shower shower, float percent, const bool& goesOn) {
    const GVNumber damage = ShareOfBaseDamage(ability, percent);
    ability.StartRoutine(DropItem(ability, shower, shower.big, damage));
    co_await Seconds(kSecondsAfterBigItem);
    while (goesOn && ability.GetActiveTimeLeft() > 0) {
        co_await Seconds(Pause());
        if (CanFall()) ability.StartRoutine(DropItem(ability, shower, shower.small, damage));
    }
}

}  // namespace FallingItems
