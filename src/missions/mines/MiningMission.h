#pragma once

#include <string>

#include "battle/modes/GameMode.h"
#include "engine/base/List.h"

// Pending(missions)
class MiningMission {
public:
    GameMode gameMode() const { return GameMode::Story; }
    bool IsRecharching() const { return false; }

    bool started = false;
    List<std::string> heroesInMission;
};
