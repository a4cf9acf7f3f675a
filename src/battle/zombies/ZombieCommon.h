#pragma once

#include "core/enums/ZombieDebuff.h"
#include "engine/scene/Component.h"

class ParticleSystem;
class SpriteRenderer;
class WorldSkeleton;
struct Pose;

// What every zombie shows besides its body: the health bar, the row of debuff icons, and the particles of debuffs.
// Telling it what it already shows costs nothing.
class ZombieCommon : public Component {
public:
    void SetHealthBar(float fraction);
    // The shadow comes and goes with it, since a corpse may be thrown anywhere.
    void ShowHealthBar(bool shown);
    void ShowEffects(DebuffSet effects);
    void PlayDebuffParticle(ZombieDebuff kind);
    // Draws the puppet, with its shadow and bars, that far from where the zombie is.
    void SetStandingOffset(Vec3 offset);
    Vec3 standingOffset() const { return standingOffset_; }

    FIELDS(HealthBar, EffectsBar, EffectsVisuals, sleepParticles, swoonParticles, skel, rotationRoot, bars, shadow)

    // Its parent is the whole bar, frame included.
    Ref<SpriteRenderer> HealthBar;
    // The children of these two are named after debuffs. The second is a template, so all zombies share its pools.
    Ref<GameObject> EffectsBar;
    Ref<GameObject> EffectsVisuals;
    Ref<ParticleSystem> sleepParticles;
    Ref<ParticleSystem> swoonParticles;

private:
    struct Icon {
        Ref<SpriteRenderer> renderer;
        ZombieDebuff kind;
    };

    void OnCreate() override;
    void FollowBody(const Pose& pose);

    Ref<WorldSkeleton> skel;
    Ref<Transform> rotationRoot;
    // Raised to the height of the skeleton's bone HEALTHBAR.
    Ref<Transform> bars;
    Ref<GameObject> shadow;
    int bodyBone = 0;
    List<Icon> supportedDebuffs;
    DebuffSet shownEffects = 0;
    float shownHealth = -1;
    Vec3 standingOffset_{};
};
