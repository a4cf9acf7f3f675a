#include "guilds/raids/RaidContentManager.h"

REGISTER_COMPONENT(RaidContentManager)
