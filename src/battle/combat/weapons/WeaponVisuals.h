#pragma once

#include "engine/scene/Component.h"

// Pending(battle): the sets go into `visuals` and `meleeVisuals` of the GameLoadingManager in LoadingScene.
class RangedWeaponVisuals : public Component {
public:
    static void ClearPooledEffects() {}
    Routine CreateEffectPools() { co_return; }
};

// Pending(battle)
class MeleeWeaponVisuals : public Component {
public:
    static void ClearPooledEffects() {}
    Routine CreateEffectPools() { co_return; }
};
