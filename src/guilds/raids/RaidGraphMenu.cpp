#include "guilds/raids/RaidGraphMenu.h"

REGISTER_COMPONENT(RaidGraphMenu)
