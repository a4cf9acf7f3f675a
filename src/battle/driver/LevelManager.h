#pragma once

#include "core/singletons/LoomSingleton.h"

class RuleSet;
class Zombie;

// Pending(battle)
class LevelManager : public LoomSingleton<LevelManager> {
public:
    bool IsMissionOngoing() const { return false; }

    // 1 without a current mission.
    int GetCurrentLevel() const;
    int GetCurrentWave() const;
    bool IsCRUXMissionOngoing() const { return false; }

    List<Ref<Zombie>> activeZombies;
    bool luckyWave = false;
    // Null in a story mission.
    std::shared_ptr<RuleSet> currentGameRules;
    // True while the game is paused or quitting.
    bool pauseStatus = false;

private:
    void OnPause(bool paused) override;
    void OnQuit() override { OnPause(true); }
};
