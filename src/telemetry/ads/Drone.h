#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(events)
class Drone : public LoomSingleton<Drone> {
public:
    bool IsDroneActive() const { return false; }
    void PlayTapAnimation() {}
};
