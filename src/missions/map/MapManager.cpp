#include "missions/map/MapManager.h"

REGISTER_COMPONENT(MapManager)
