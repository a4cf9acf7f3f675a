#include "liveops/towers/TowersManager.h"

REGISTER_COMPONENT(TowersManager)
