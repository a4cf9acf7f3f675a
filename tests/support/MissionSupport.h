#pragma once

#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

// Gives the mission manager a started mission of three waves to the stage, with the formulas' default curves.
inline std::shared_ptr<Mission> AddRunningMission(const std::string& id, GameMode mode = GameMode::Story) {
    const auto model = std::make_shared<MissionModel>();
    model->missionId = id;
    model->gameMode = mode;
    model->waves = 3;
    model->defaultGoldCurve = std::make_shared<GoldFormulaData>();
    model->defaultDifficultyCurve = std::make_shared<WaveFormulaData>();
    const auto save = std::make_shared<MissionSave>();
    save->currentLevel = 1;
    save->started = true;
    save->locked = false;
    MissionManager::instance()->missionModels[id] = model;
    return MissionManager::instance()->missions[id] = Mission::CreateMission(model, save);
}
