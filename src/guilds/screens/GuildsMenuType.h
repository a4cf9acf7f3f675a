#pragma once

#include "engine/base/Enum.h"

// Rewards has no tab.
ENUM(GuildsMenuType, Home, Guilds, Chat, Donations, Rewards);
