#pragma once

#include "core/singletons/LoomSingleton.h"

class HeroData;

// Pending(screens)
class HeroMenu : public LoomSingleton<HeroMenu> {
public:
    static Ref<HeroMenu> mapInstance() { return instance(); }
    void ShowHeroMenu(HeroData& hData, int index, bool showNavigationArrows) {}
    void HideContent() {}
};
