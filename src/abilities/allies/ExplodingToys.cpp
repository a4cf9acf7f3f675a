/*
 * Keeps the toys of an ability from their spawning to their removal. SpawnToy notes each one in
 * spawnedToys, Explode hides it and deals the damage, and CleanupAfter hands the whole batch to a
 * routine that destroys it later. A toy that has exploded is thus still there, inactive, until its
 * batch is cleaned up.
 */
#include "abilities/allies/ExplodingToys.h"

#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "engine/base/Random.h"
#include "ui/sound/SoundManager.h"

Ref<GameObject> ExplodingToysAbility::SpawnToy(const List<Ref<GameObject>>& templates, Vec3 position) {
    // The list of templates must not be empty, as one is picked from it.
    return spawnedToys.emplace_back(Spawn(*Random::Pick(templates), position));
}

void ExplodingToysAbility::Explode(GameObject& toy, Vec3 position, float percent, float radius) {
    toy.SetActive(false);
    PlayParticlesInstant(Random::Pick(explosionParticleSystems), position, explosionScale);
    SoundManager::instance()->PlaySound("ability_party_cracker");
    const GVNumber damage = GetBaseAbilityDamage(nullptr) * (percent / 100);
    DamageManager::instance()->DealDamageAoE(
        SkillUtils::AbilityHit(hero(), damage, position, {0, 1, 0}, RagdollDamageHint::Ability), radius);
}

void ExplodingToysAbility::CleanupAfter(float seconds) {
    // The exchange leaves an empty list behind, so toys spawned during the wait form a new batch
    // and are not destroyed with this one.
    if (!spawnedToys.empty()) StartRoutine(Cleanup(std::exchange(spawnedToys, {}), seconds));
}

// Takes the list by value, so the routine keeps its own copy across the wait.
Routine ExplodingToysAbility::Cleanup(List<Ref<GameObject>> toys, float seconds) {
    co_await Seconds(seconds);
    for (GameObject* toy : toys) Destroy(toy);
}
