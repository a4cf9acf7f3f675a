#include "missions/screens/MissionFinishedMenu.h"

REGISTER_COMPONENT(MissionFinishedMenu)
