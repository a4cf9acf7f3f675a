#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(raids)
class RaidGraphMenu : public LoomSingleton<RaidGraphMenu> {
public:
    void ShowContent() {}
    int GetHighestCompletedNode() const { return 0; }
    int GetNodeIndex(std::string_view missionId) const { return -1; }
    bool IsJoinedInRaid() const { return false; }
    bool IsInAnotherTeam() const { return false; }
    bool PlayerFinishPath() const { return false; }
    bool IsMissionRestricted(std::string_view missionId) const { return true; }

    bool checkForDataConsistency = false;
};
