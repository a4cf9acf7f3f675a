#include "guilds/raids/RaidManager.h"

REGISTER_COMPONENT(RaidManager)
