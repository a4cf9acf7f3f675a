#pragma once

#include "engine/base/Enum.h"

// A market's record carries one of these names, and screens ask for a market by it.
ENUM(MarketType, Deals, Theatre, Sugarloafs, Regular, Easter, Valentines, Pity, Xmas, Peace, Bird, Cake, Halloween,
     Program, Raid);
