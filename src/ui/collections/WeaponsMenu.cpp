#include "ui/collections/WeaponsMenu.h"

REGISTER_COMPONENT(WeaponsMenu)
