#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(battle)
class WaveDisplayMenu : public LoomSingleton<WaveDisplayMenu> {
public:
    void StartDisplay() {}
    void ResetDisplay() {}

    FIELDS(fightBossButton, fightHordeButton)

    Ref<GameObject> fightBossButton;
    Ref<GameObject> fightHordeButton;
};
