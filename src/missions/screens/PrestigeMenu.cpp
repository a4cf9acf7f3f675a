#include "missions/screens/PrestigeMenu.h"

REGISTER_COMPONENT(PrestigeMenu)
