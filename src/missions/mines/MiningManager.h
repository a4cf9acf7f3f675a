#pragma once

#include "core/singletons/LoomSingleton.h"
#include "missions/mines/MiningMission.h"

// Pending(missions)
class MiningManager : public LoomSingleton<MiningManager> {
public:
    OrderedMap<std::string, std::shared_ptr<MiningMission>> miningMissions;
};
