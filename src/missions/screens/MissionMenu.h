#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map)
class MissionMenu : public LoomSingleton<MissionMenu> {
public:
    void HideContent() {}
};
