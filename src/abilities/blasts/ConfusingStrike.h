#pragma once

#include "battle/abilities/AbilityParameters.h"

class ActivatedAbility;

// A blow with the ability node's percentage of the gun's damage, which confuses with the first enhancement's chance.
class ConfusingStrike {
public:
    // The effect, if any, shows on each victim.
    ConfusingStrike(ActivatedAbility& ability, GameObject* effect);

    // Passes over a zombie that it has struck since the last StartOver.
    void HitOnce(Zombie& zombie);
    void StartOver() { hitZombies.clear(); }

private:
    AbilityDamageParameter damage;
    AbilityDebuffParamter confusion;
    List<SpawnRef<Zombie>> hitZombies;
};
