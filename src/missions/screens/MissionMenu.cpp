#include "missions/screens/MissionMenu.h"

REGISTER_COMPONENT(MissionMenu)
