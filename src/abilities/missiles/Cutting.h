#pragma once

#include "battle/combat/damage/DamageInformation.h"
#include "engine/scene/Component.h"

class ActivatedAbility;
class Zombie;

// How often a thrown point looks for zombies to catch: every third frame of sixty a second.
class CatchTimer {
public:
    // Ask once a frame. The first answer is yes.
    bool IsDue();

private:
    float secondsLeft = 0;
};

// Deals the hit to the zombies within range of its position that are not yet `excluded`, which they then are, and shows
// the effect on each.
void CutThoseNear(ActivatedAbility& ability, const DamageInformation& hit, float range, GameObject* effect,
                  List<SpawnRef<Zombie>>& excluded);
