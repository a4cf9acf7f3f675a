#include "shop/SpecialDealsManager.h"

REGISTER_COMPONENT(SpecialDealsManager)
