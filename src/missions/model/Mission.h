#pragma once

#include "missions/model/MissionModel.h"

// Pending(missions)
struct MissionSave {
    int currentLevel = 0;
    int currentWave = 1;
    int prestigeCount = 0;
    bool started = false;
    bool finished = false;
    GVNumber GoldSpent;
    List<std::string> heroesInMission;
    bool locked = true;
};

// Pending(missions)
class Mission {
public:
    int missionNumber() const { return 0; }
    int nbLevels() const { return 0; }
    static std::shared_ptr<Mission> CreateMission(std::shared_ptr<MissionModel> model,
                                                  std::shared_ptr<MissionSave> save) {
        return std::make_shared<Mission>(Mission{std::move(model), std::move(save)});
    }

    const std::string& missionId() const { return model->missionId; }
    GameMode gameMode() const { return model->gameMode; }
    int waves() const { return model->waves; }
    const RecurrentDataModel& recurrence() const { return model->recurrentModel; }
    int currentLevel() const { return save->currentLevel; }
    int currentWave() const { return save->currentWave; }
    int prestigeCount() const { return save->prestigeCount; }
    bool started() const { return save->started; }
    bool finished() const { return save->finished; }
    bool locked() const { return save->locked; }
    List<std::string>& heroesInMission() { return save->heroesInMission; }

    const GoldFormulaData& GetGoldCurve() { return *model->defaultGoldCurve; }
    const WaveFormulaData& GetDifficultyCurve() { return *model->defaultDifficultyCurve; }
    void OnGoldSpent(const GVNumber& i_gold) { save->GoldSpent += i_gold; }

    std::shared_ptr<MissionModel> model;
    std::shared_ptr<MissionSave> save;
};
