#include "battle/zombies/ZombieAnimations.h"

REGISTER_COMPONENT(ZombieAnimations)
