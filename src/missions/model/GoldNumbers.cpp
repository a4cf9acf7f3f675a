#include "missions/model/GoldNumbers.h"

#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(GoldNumbers)

void GoldNumbers::OnCreate() {
    if (exists() && instance() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
}

const OrderedMap<std::string, std::shared_ptr<GoldFormulaData>>& GoldNumbers::curves() const {
    return MissionManager::instance()->goldCurves;
}

GVNumber GoldNumbers::GetGoldForWaveInMission(Mission& mission, int stage) const {
    return mission.GetGoldCurve().GetGold(stage);
}

GVNumber GoldNumbers::GetGoldForWave() const {
    Mission* mission = MissionManager::CurrentMission();
    return mission ? GetGoldForWaveInMission(*mission, mission->currentLevel()) : GVNumber::Zero;
}

GVNumber GoldNumbers::GetGoldReferenceValue(Mission* mission, int stage) const {
    if (mission) return GetGoldForWaveInMission(*mission, stage) * static_cast<float>(mission->waves());
    Mission* current = MissionManager::CurrentMission();
    return current ? GetGoldReferenceValue(current, current->currentLevel()) : GVNumber::Zero;
}
