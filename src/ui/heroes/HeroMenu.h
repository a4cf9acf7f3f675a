#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(screens)
class HeroMenu : public LoomSingleton<HeroMenu> {
public:
    void HideContent() {}
};
