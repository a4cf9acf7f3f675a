#include "liveops/tournament/CruxManager.h"

REGISTER_COMPONENT(CruxManager)
