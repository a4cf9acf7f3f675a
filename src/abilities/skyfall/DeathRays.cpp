/*
 * Runs a use as one timed routine: it aims and shows the main ray, strikes, then aims and shows
 * the small rays together and strikes with them. The virtual methods supply their number, aim,
 * damage and blinding. DeathRayVisual and DeathRayDamage get the same point, so a ray lands where
 * it was shown, even if its target has moved on.
 */
#include "abilities/skyfall/DeathRays.h"

#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"

REGISTER_COMPONENT(DeathRaysAbility)

void DeathRaysAbility::CustomUseHandler() {
    ActivatedAbility::CustomUseHandler();
    StartRoutine(StartDeathRays());
}

Routine DeathRaysAbility::StartDeathRays() {
    constexpr float kMainRaySeconds = 0.8f, kExtraRaySeconds = 0.7f;
    const Vec3 targetForAoe = LevelManager::instance()->AcquireTargetForAOE(true, false);
    DeathRayVisual(targetForAoe, false);
    co_await Seconds(kMainRaySeconds);

    DeathRayDamage(targetForAoe, false);
    // Counted and aimed after the main blow, so the choice reflects the field as that blow left
    // it. The small rays strike 1.5 s after the routine starts.
    extraDeathRays = CountExtraRays();
    List<Vec3> targets;
    for (int ray = 0; ray < extraDeathRays; ++ray) DeathRayVisual(targets.emplace_back(AimExtraRay()), true);
    co_await Seconds(kExtraRaySeconds);

    for (const Vec3& point : targets) DeathRayDamage(point, true);
}

void DeathRaysAbility::DeathRayVisual(Vec3 point, bool secondaryRays) {
    const Ref<ParticleSystem> ray = PlayParticlesInstant(secondaryRays ? impactSmallParticles : impactParticles, point);
    AbilityManager::instance()->Show(&ray->gameObject());
}

void DeathRaysAbility::DeathRayDamage(Vec3 point, bool secondaryRays) {
    const GVNumber damage = secondaryRays ? ExtraRayDamage() : SkillUtils::BlastDamage(*this);
    // The blinding goes out before the damage and once per ray, whatever the radius.
    if (const float seconds = BlindSeconds(); seconds > 0)
        SkillUtils::DebuffWave(hero(), ZombieDebuff::Blinded, seconds);
    DamageManager::instance()->DealDamageAoE(
        SkillUtils::AbilityHit(hero(), damage, point, {0, -1, 0}, RagdollDamageHint::Ability),
        secondaryRays ? laserAOERadius / 2 : laserAOERadius);
}
