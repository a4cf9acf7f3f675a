#pragma once

class Mission;

// Whether the roster holds a squad that meets the mission's conditions of entry, be its heroes busy or not.
bool CanPlayThisHardMission(const Mission& mission);
