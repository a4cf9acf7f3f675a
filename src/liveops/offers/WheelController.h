#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(events)
class WheelController : public LoomSingleton<WheelController> {
public:
    bool IsWheelMenuValid() const { return false; }
    bool IsContentActive() const { return false; }
    void ShowContent() {}
};
