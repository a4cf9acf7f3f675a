#pragma once

// Pending(tournament)
class CruxTier {
public:
    static int GetHighestUnlockedTier() { return -1; }
};
