#include "battle/effects/RenderManager.h"

REGISTER_COMPONENT(RenderManager)
