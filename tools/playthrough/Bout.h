#pragma once

#include <string>

#include "engine/base/List.h"

// Times squads on waves that are always the same. Nobody buys a level meanwhile.
namespace Bout {

struct Terms {
    std::string heroId;
    std::string missionId;
    // The bout begins there.
    int stage = 1;
    // Of all four heroes.
    int level = 1;
};

// One hero, in a squad that is otherwise always the same. From the map of a game in which that mission is not begun. It
// ends in the battle, and returns a line on the result. tools/heroes/compare.py holds a bout for every hero.
std::string Play(const Terms& terms);

// The player's strongest heroes against others whom the player has, near the end of a mission and at the level at which
// the strongest begin to fail. Each wish names a squad by ids, classes, rarities or tags, with "|" between. From the
// map to the map. Prints a line for each squad.
void Compare(const std::string& missionId, const List<std::string>& wishes);

}  // namespace Bout
