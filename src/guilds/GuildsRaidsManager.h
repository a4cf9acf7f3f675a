#pragma once

#include "core/singletons/LoomSingleton.h"

class RaidInstance;
struct BarrierNodeModel;
struct MissionNodeModel;

// Pending(raids)
class GuildsRaidsManager : public LoomSingleton<GuildsRaidsManager> {
public:
    bool BlockGuildsAndRaids() const { return true; }
    static MissionNodeModel* FindMissionNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }
    static BarrierNodeModel* FindBarrierNode(std::string_view missionId, const RaidInstance& raid) { return nullptr; }
};
