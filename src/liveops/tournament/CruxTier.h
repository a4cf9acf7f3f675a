#pragma once

#include <array>

// The leagues of the weekly tournament, and who may enter them.
class CruxTier {
public:
    // By league: the stars that each hero of the team needs.
    static constexpr std::array Requirements{1, 1, 2, 3, 4, 5};
    static constexpr int minNumberOfHeroes = 4;

    static bool Exists(int tier) { return tier >= 0 && tier < std::ssize(Requirements); }
    // 0 for a league that does not exist.
    static int MinStars(int tier) { return Exists(tier) ? Requirements.at(tier) : 0; }
    static bool IsTierUnlocked(int tier);
    // -1 when there is none.
    static int GetHighestUnlockedTier();
};
