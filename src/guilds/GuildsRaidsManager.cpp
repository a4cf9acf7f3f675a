#include "guilds/GuildsRaidsManager.h"

REGISTER_COMPONENT(GuildsRaidsManager)
