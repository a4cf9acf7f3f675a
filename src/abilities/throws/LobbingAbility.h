#pragma once

#include "battle/abilities/Throwing.h"

// The base of an ability that lobs grenades of any kind, each of which bursts where it lands.
class LobbingAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    // Destroys the grenades that are still in the air, without a blast.
    void Cleanup();

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, grenadeAnimationCurve, explosionParticles, grenadeAnimTime,
                   grenadeRange, soundClipName)

protected:
    // At the hero.
    Ref<Transform> MakeGrenade(const GameObject& source);
    // For the player's use only.
    void Spotlight(const Transform& grenade) const;
    // A flight that the hero follows with their eyes.
    Routine Tumble(Ref<Transform> grenade, Arc arc, float seconds, float degreesPerSecond);
    // Returns the zombies within range of the ground below the grenade, which have taken the damage.
    List<Ref<Zombie>> HitAround(const Transform& grenade, GVNumber damage) const;
    // Those of them that are in play.
    void Stun(const List<Ref<Zombie>>& zombies, float seconds) const;
    // Shows the blast at that point, and destroys the grenade.
    void Burst(const Transform& grenade, Vec3 position);

    Ref<GameObject> grenadeTemplate;
    Curve grenadeAnimationCurve;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
    float grenadeRange = 1;
    std::string soundClipName = "ability_blast";

private:
    List<Ref<GameObject>> instantiatedGrenades;
};
