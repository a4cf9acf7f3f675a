#pragma once

#include <string>

#include "engine/base/List.h"
#include "engine/time/TimeSpan.h"

class HeroData;
class Mission;

// How the player's heroes do in a mission beside the story: a raid's or a tower's stop, or a mission of the day.
namespace Sortie {

struct Terms {
    std::string missionId;
    // 1 for the strongest heroes, 2 for those who are left then, and so on.
    int team = 1;
    TimeSpan limit = TimeSpan::FromMinutes(45);
};

// From the map of a game in which that mission is not begun. It ends wherever the mission does, and returns a line on
// the result.
std::string Play(const Terms& terms);
// From the map, sends those heroes into a mission that is not begun.
void SetOut(Mission& mission, const List<HeroData*>& team);
// Opens that wave of that stage in the battle that is on.
void SkipTo(int stage, int wave);

}  // namespace Sortie
