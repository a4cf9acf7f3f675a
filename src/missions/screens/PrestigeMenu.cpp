#include "missions/screens/PrestigeMenu.h"

#include "engine/ui/Image.h"

REGISTER_COMPONENT(PrestigeMenu)
