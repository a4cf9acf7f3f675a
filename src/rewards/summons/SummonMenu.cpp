#include "rewards/summons/SummonMenu.h"

REGISTER_COMPONENT(SummonMenu)
