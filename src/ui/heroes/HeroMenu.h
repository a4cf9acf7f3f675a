#pragma once

#include "core/singletons/LoomSingleton.h"
#include "ui/menus/AbsentScreen.h"

class HeroData;

// Pending(screens)
class HeroMenu : public LoomSingleton<HeroMenu> {
public:
    static Ref<HeroMenu> mapInstance() { return instance(); }
    void ShowHeroMenu(HeroData& hData, int index, bool showNavigationArrows) { ShowLockedFeatureNotice(); }
    bool IsContentActive() const { return false; }
    void HideContent() {}
};
