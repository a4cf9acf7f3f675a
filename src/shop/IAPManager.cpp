/*
 * Registers the purchase component, whose members all sit in the header.
 */
#include "shop/IAPManager.h"

REGISTER_COMPONENT(IAPManager)
