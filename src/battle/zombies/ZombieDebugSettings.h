#pragma once

#include "engine/scene/Component.h"

// What a debugging view of zombies shows, kept in the template "Data/ZombieAuthoring". The battle never reads it.
class ZombieDebugSettings : public Component {
public:
    static Ref<ZombieDebugSettings> Instance();
    static void SetInstance(Ref<ZombieDebugSettings> settings) { shared = settings; }

    FIELDS(showRadius, showTarget, showDistanceToTarget, showCurrentState, showAnimationStates, zombiesScale)

    bool showRadius = false;
    bool showTarget = false;
    bool showDistanceToTarget = false;
    bool showCurrentState = true;
    bool showAnimationStates = false;
    float zombiesScale = 1;

private:
    static inline Ref<ZombieDebugSettings> shared;
};
