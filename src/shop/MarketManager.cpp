#include "shop/MarketManager.h"

REGISTER_COMPONENT(MarketManager)
