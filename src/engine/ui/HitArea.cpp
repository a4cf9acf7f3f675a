#include "engine/ui/HitArea.h"

REGISTER_COMPONENT(HitArea)
