#pragma once

#include "battle/abilities/ActivatedAbility.h"

// The base of abilities that call a ray down on the crowd, and then smaller ones. Only the player's use fires them, and
// they take their time however the use ends.
class DeathRaysAbility : public ActivatedAbility {
public:
    DERIVED_FIELDS(ActivatedAbility, impactParticles, impactSmallParticles, laserAOERadius)

protected:
    virtual int CountExtraRays() const = 0;
    virtual Vec3 AimExtraRay() const = 0;
    virtual GVNumber ExtraRayDamage() const = 0;
    // Asked once for each ray: for how long it blinds the whole field, or 0.
    virtual float BlindSeconds() const = 0;

private:
    void CustomUseHandler() override;

    Routine StartDeathRays();
    void DeathRayVisual(Vec3 point, bool secondaryRays);
    void DeathRayDamage(Vec3 point, bool secondaryRays);

    // Each starts with the aiming: the main ray strikes 0.8 s later, and a small one 0.7 s.
    Ref<GameObject> impactParticles;
    Ref<GameObject> impactSmallParticles;
    // A small ray has half of it.
    float laserAOERadius = 25;
    int extraDeathRays = 0;
};
