#pragma once

#include "core/singletons/LoomSingleton.h"
#include "missions/model/MissionModel.h"

// Pending(missions)
class MissionManager : public LoomSingleton<MissionManager> {
public:
    OrderedMap<std::string, std::shared_ptr<MissionModel>> missionModels;
};
