#pragma once

#include "battle/combat/damage/DamageInformation.h"
#include "battle/zombies/states/ZombieState.h"

// Reports the death and pays for it, drops the body as a ragdoll or by animation, fades it out, and at its end returns
// the zombie to its pool.
class DieZombieState : public ZombieState {
public:
    explicit DieZombieState(Zombie& zombie);

    void Begin() override;
    void Update(float dt) override;
    void End() override;
    void Hit(const DamageInformation&) override {}
    void FinishDying();

    // Written before the state begins.
    DamageInformation killingDamageInfo;

private:
    void ReleaseTauntedZombies();
    bool RollRagdollDeath() const;
    void ApplyRagdoll(const DamageInformation& damageInfo);

    // The same in every life of this body.
    const Animation* dieAnim;
    float fadeSeconds = 0;
    float elapsed = 0;
};
