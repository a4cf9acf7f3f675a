#include "ui/collections/HeroesMenu.h"

REGISTER_COMPONENT(HeroesMenu)
