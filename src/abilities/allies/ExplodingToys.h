#pragma once

#include "battle/abilities/ActivatedAbility.h"

// The base of abilities that fill the field with toys, each of which moves by itself until it explodes.
class ExplodingToysAbility : public ActivatedAbility {
public:
    DERIVED_FIELDS(ActivatedAbility, explosionParticleSystems, explosionScale, damageRadius)

protected:
    ExplodingToysAbility(float explosionScale, float damageRadius)
        : damageRadius(damageRadius), explosionScale(explosionScale) {}

    // A copy of one of the templates.
    Ref<GameObject> SpawnToy(const List<Ref<GameObject>>& templates, Vec3 position);
    // Hides the toy, and hits all around with a percentage of the base damage.
    void Explode(GameObject& toy, Vec3 position, float percent, float radius);
    // Destroys the toys made so far, and none that are made in the meantime.
    void CleanupAfter(float seconds);

    float damageRadius;

private:
    Routine Cleanup(List<Ref<GameObject>> toys, float seconds);

    List<Ref<GameObject>> explosionParticleSystems;
    float explosionScale;
    List<Ref<GameObject>> spawnedToys;
};
