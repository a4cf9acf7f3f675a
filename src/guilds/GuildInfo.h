#pragma once

#include <string>

#include "engine/base/Enum.h"

ENUM(GuildPermissionEnum, Open, Closed);

// Pending(guilds)
struct GuildInfo {
    std::string id, name, description;
    GuildPermissionEnum permission = GuildPermissionEnum::Open;
    int power_level_requirement = 0;
};
