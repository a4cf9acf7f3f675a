#pragma once

#include "core/enums/NodeType.h"
#include "core/singletons/LoomSingleton.h"
#include "guilds/raids/NodeOfflineProgress.h"
#include "guilds/raids/RaidServerEndpoints.h"

class RaidRoom;

// Pending(raids)
class RaidInstance {
public:
    Task<RaidServerEndpoints::ErrorCode> BailNode() {
        co_return RaidServerEndpoints::ErrorCode::MaximumRetryAttemptsReached;
    }
    Task<RaidServerEndpoints::ErrorCode> CompleteNode(int progress, TowerEvent::NodeType nodeType) {
        co_return RaidServerEndpoints::ErrorCode::MaximumRetryAttemptsReached;
    }
    Task<RaidServerEndpoints::ErrorCode> StartNode(int nodeIndex, NodeOfflineProgress progress) {
        co_return RaidServerEndpoints::ErrorCode::UnkownError;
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
