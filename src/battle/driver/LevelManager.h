#pragma once

#include "core/singletons/LoomSingleton.h"

class RuleSet;

// Pending(battle)
class LevelManager : public LoomSingleton<LevelManager> {
public:
    bool IsMissionOngoing() const { return false; }

    // 1 without a current mission.
    int GetCurrentLevel() const;

    // Null in a story mission.
    std::shared_ptr<RuleSet> currentGameRules;
    // True while the game is paused or quitting.
    bool pauseStatus = false;

private:
    void OnPause(bool paused) override;
    void OnQuit() override { OnPause(true); }
};
