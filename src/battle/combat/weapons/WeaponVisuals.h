#pragma once

#include "core/enums/WeaponEnums.h"
#include "engine/scene/Component.h"

class Bullet;

// What the shots of a family of ranged weapons look like. Each set is a template in Weapons/Visuals.
class RangedWeaponVisuals : public Component {
public:
    // Particle templates; any may be left out.
    struct Effects {
        WeaponEffectType effectType = WeaponEffectType::None;
        Ref<GameObject> tracerPrefab;
        Ref<GameObject> muzzlePrefab;
        Ref<GameObject> impactPrefab;

        FIELDS(effectType, tracerPrefab, muzzlePrefab, impactPrefab)
    };

    // One entry a frame.
    Routine CreateEffectPools();
    // The entry for shots with that effect, or else the plain one. Null when there are no entries.
    const Effects* For(WeaponEffectType type) const;

    FIELDS(bulletPrefab, shellCasingEffect, effects)

    Ref<Bullet> bulletPrefab;
    Ref<GameObject> shellCasingEffect;
    // Indexed by the effect's value.
    List<Effects> effects;
};

// What the blows of a family of melee weapons look like.
class MeleeWeaponVisuals : public Component {
public:
    Routine CreateEffectPools();

    FIELDS(impactZombieParticles, impactGroundParticles)

    Ref<GameObject> impactZombieParticles;
    // At the centre of a circle swing.
    Ref<GameObject> impactGroundParticles;
};

namespace WeaponVisuals {

// Plays a pooled copy of the template there for that long. Null without a template.
GameObject* Play(GameObject* source, Vec3 position, float seconds);
// The same, just in front of what was hit.
void PlayImpact(GameObject* source, Vec3 position);

}  // namespace WeaponVisuals
