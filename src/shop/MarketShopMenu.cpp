#include "shop/MarketShopMenu.h"

REGISTER_COMPONENT(MarketShopMenu)
