#pragma once

#include "engine/base/Enum.h"

// The kind of battle that a mission is. As a filter, Global means every kind.
ENUM(GameMode, Global, Story, Event, PvP, Crux, ToB_Entry, ToB, ToD_Entry, ToD, Raid_Entry, Raid);
