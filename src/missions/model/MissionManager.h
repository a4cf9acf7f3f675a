#pragma once

#include "core/singletons/LoomSingleton.h"
#include "missions/model/MissionModel.h"

// Pending(missions)
class MissionManager : public LoomSingleton<MissionManager> {
public:
    bool IsMissionFinished(std::string_view missionId) const { return false; }

    OrderedMap<std::string, std::shared_ptr<MissionModel>> missionModels;
};
