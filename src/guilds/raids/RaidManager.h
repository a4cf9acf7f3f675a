#pragma once

#include "core/singletons/LoomSingleton.h"
#include "liveops/towers/NodeType.h"

class RaidRoom;

// Pending(raids)
class RaidServerEndpoints {
public:
    enum class ErrorCode { MaximumRetryAttemptsReached = 15, NoError = 9000 };
};

// Pending(raids)
class RaidInstance {
public:
    Task<RaidServerEndpoints::ErrorCode> CompleteNode(int progress, TowerEvent::NodeType nodeType) {
        co_return RaidServerEndpoints::ErrorCode::MaximumRetryAttemptsReached;
    }
    bool HasJoinedData() const { return false; }

    std::shared_ptr<RaidRoom> joinedRoom;
};

// Pending(raids)
class RaidController {
public:
    // By raid id.
    OrderedMap<std::string, std::shared_ptr<RaidInstance>> startedRaids;
};

// Pending(raids)
class RaidManager : public LoomSingleton<RaidManager> {
public:
    bool IsInValidState() const { return false; }

    std::shared_ptr<RaidController> raidController;
};
