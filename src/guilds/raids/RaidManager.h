#pragma once

#include "core/singletons/LoomSingleton.h"

class RaidRoom;

// Pending(raids)
class RaidInstance {
public:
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
