#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(ui)
class LeftSideIconController : public LoomSingleton<LeftSideIconController> {
public:
    void RefreshLeftSideIcons() {}
};
