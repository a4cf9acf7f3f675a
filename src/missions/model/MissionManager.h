#pragma once

#include "core/singletons/LoomSingleton.h"
#include "missions/model/Mission.h"

// Pending(missions)
class MissionManager : public LoomSingleton<MissionManager> {
public:
    int CountFinishedMissions() const { return 0; }
    bool IsMissionFinished(std::string_view missionId) const { return false; }

    // Null without one, and before the manager exists.
    static Mission* CurrentMission() { return exists() ? instance()->currentMission.get() : nullptr; }
    static bool GetGameModeFromTag(std::string_view tag) { return TryParseEnum<GameMode>(tag).has_value(); }
    bool IsFTUEMissionActive() const { return currentMission && currentMission->missionId() == "Miss_PvE_FTUE"; }

    std::shared_ptr<Mission> currentMission;
    OrderedMap<std::string, std::shared_ptr<Mission>> missions;
    OrderedMap<std::string, std::shared_ptr<GoldFormulaData>> goldCurves;
    OrderedMap<std::string, std::shared_ptr<MissionModel>> missionModels;
};
