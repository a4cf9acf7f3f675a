#include "missions/idle/PrestigeManager.h"

REGISTER_COMPONENT(PrestigeManager)
