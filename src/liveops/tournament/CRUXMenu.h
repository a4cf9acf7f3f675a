#pragma once

#include "core/singletons/LoomSingleton.h"

class HeroData;

// Pending(tournament)
class CRUXHeroSelectionScreen : public Component {
public:
    bool IsContentActive() const { return false; }
    void SelectedHero(HeroData& hero) {}
};

// Pending(tournament): ask exists() first.
class CRUXMenu : public LoomSingleton<CRUXMenu> {
public:
    Ref<CRUXHeroSelectionScreen> chooseHeroesMenu;
};
