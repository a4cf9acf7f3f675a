#include "battle/zombies/Zombie.h"

REGISTER_COMPONENT(Zombie)
