#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(MissionManager)
