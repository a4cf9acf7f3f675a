#include "abilities/throws/LobbingAbility.h"

#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "ui/sound/SoundManager.h"

void LobbingAbility::Cleanup() {
    StopAllRoutines();
    for (GameObject* grenade : std::exchange(instantiatedGrenades, {})) Destroy(grenade);
}

Ref<Transform> LobbingAbility::MakeGrenade(const GameObject& source) {
    instantiatedGrenades.RemoveIf([](const Ref<GameObject>& grenade) { return !grenade; });
    return &instantiatedGrenades.emplace_back(Spawn(source, transform().position()))->transform();
}

void LobbingAbility::Spotlight(const Transform& grenade) const {
    if (!isInstantAbility) AbilityManager::instance()->Show(&grenade.gameObject());
}

Routine LobbingAbility::Tumble(Ref<Transform> grenade, Arc arc, float seconds, float degreesPerSecond) {
    constexpr float kAnyAngle = 360;
    hero().currentTarget = nullptr;
    co_await FlyOnArc(grenade, arc, seconds, [&](Vec3) {
        grenade->Rotate({0, 0, degreesPerSecond * Time::delta()});
        hero().LookAtTarget(grenade->position(), kAnyAngle);
    });
}

List<Ref<Zombie>> LobbingAbility::HitAround(const Transform& grenade, GVNumber damage) const {
    const DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, Ground::Flat(grenade.position()), {0, 1, 0},
                                                         RagdollDamageHint::Explosion);
    List<Ref<Zombie>> hitZombies;
    DamageManager::instance()->DealDamageAoE(hit, grenadeRange, &hitZombies);
    return hitZombies;
}

void LobbingAbility::Stun(const List<Ref<Zombie>>& zombies, float seconds) const {
    for (Zombie* zombie : zombies) {
        if (SkillUtils::IsAliveInPlay(zombie)) zombie->ApplyDebuffStates(ZombieDebuff::Stunned, seconds, &hero(), 0);
    }
}

void LobbingAbility::Burst(const Transform& grenade, Vec3 position) {
    PlayParticlesInstant(explosionParticles, position);
    SoundManager::instance()->PlaySound(soundClipName);
    Destroy(&grenade.gameObject());
}
