#pragma once

// What a debugging view of zombies shows. The battle never reads it.
struct ZombieDebugSettings {
    static ZombieDebugSettings& Instance() {
        static ZombieDebugSettings settings;
        return settings;
    }

    bool showRadius = false;
    bool showTarget = false;
    bool showDistanceToTarget = false;
    bool showCurrentState = true;
    bool showAnimationStates = false;
    float zombiesScale = 1;
};
