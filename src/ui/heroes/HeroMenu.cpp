#include "ui/heroes/HeroMenu.h"

REGISTER_COMPONENT(HeroMenu)
