#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(battle)
class LevelManager : public LoomSingleton<LevelManager> {
public:
    bool IsMissionOngoing() const { return false; }

    // True while the game is paused or quitting.
    bool pauseStatus = false;

private:
    void OnPause(bool paused) override;
    void OnQuit() override { OnPause(true); }
};
