#include "battle/combat/heroes/Hero.h"

REGISTER_COMPONENT(Hero)
