#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map)
class PrestigeMenu : public LoomSingleton<PrestigeMenu> {
public:
    void HideContent() {}
};
