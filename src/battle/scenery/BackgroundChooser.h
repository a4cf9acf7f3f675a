#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(battle)
class BackgroundChooser : public LoomSingleton<BackgroundChooser> {
public:
    void HideGameplay() {}
    static void TempAttach(GameObject* t) {}
    // Scrolls the scenery to the next stage.
    RoutineHandle StartAdvanceBackground() { return {}; }

    float backgroundSpeed = 20;
};
