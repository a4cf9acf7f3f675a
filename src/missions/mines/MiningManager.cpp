#include "missions/mines/MiningManager.h"

REGISTER_COMPONENT(MiningManager)
