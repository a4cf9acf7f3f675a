#include "battle/scenery/BackgroundChooser.h"

REGISTER_COMPONENT(BackgroundChooser)
