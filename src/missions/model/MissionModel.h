#pragma once

#include <memory>

#include "battle/modes/GameMode.h"
#include "core/formulas/MissionCurves.h"
#include "online/content/RecurrentDataModel.h"

// Pending(missions)
struct MissionModel {
    std::string missionId;
    int waves = 1;
    GameMode gameMode = GameMode::Story;
    std::shared_ptr<WaveFormulaData> defaultDifficultyCurve;
    std::shared_ptr<GoldFormulaData> defaultGoldCurve;
    int ruleSlotsUnlock = 0;
    RecurrentDataModel recurrentModel;
};
