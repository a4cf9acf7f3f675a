#include "battle/taps/WantedZombiesManager.h"

REGISTER_COMPONENT(WantedZombiesManager)
