#pragma once

#include <string>

#include "heroes/roster/HeroShardProgres.h"

// One grant of shards during a summon, with how the hero stood right after it, for the screen that reveals them.
struct ShardsReceivedHistory {
    std::string heroID;
    int addedShardsNo = 0;
    HeroShardProgres shardProgressSnapshot;
    bool unlockSnapshot = false;
    int starsSnapshot = 0;
};
