#pragma once

#include "engine/time/DateTime.h"

class Mission;

// For a mission that ran out at that time: credits its squad with the waves won by then in the player's absence.
void CreditWavesWonBy(DateTime end, Mission& mission);
