#include "battle/hud/ActivatedAbilityMenuItem.h"

REGISTER_COMPONENT(ActivatedAbilityMenuItem)
