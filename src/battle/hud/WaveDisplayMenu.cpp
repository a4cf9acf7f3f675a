#include "battle/hud/WaveDisplayMenu.h"

REGISTER_COMPONENT(WaveDisplayMenu)
