#include "ui/collections/TrinketsMenu.h"

REGISTER_COMPONENT(TrinketsMenu)
