#include "missions/map/MapMenu.h"

REGISTER_COMPONENT(MapMenu)
