#pragma once

#include <string>

// Times one hero, in a squad that is otherwise always the same, on waves that are always the same. Nobody buys a level.
// tools/heroes/compare.py holds a bout for every hero.
namespace Bout {

struct Terms {
    std::string heroId;
    std::string missionId;
    // The bout is this stage and the next.
    int stage = 1;
    // Of all four heroes.
    int level = 1;
};

// From the map of a game in which that mission is not begun. It ends in the battle, and returns a line on the result.
std::string Play(const Terms& terms);

}  // namespace Bout
