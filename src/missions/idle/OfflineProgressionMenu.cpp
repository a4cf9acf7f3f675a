#include "missions/idle/OfflineProgressionMenu.h"

REGISTER_COMPONENT(OfflineProgressionMenu)
