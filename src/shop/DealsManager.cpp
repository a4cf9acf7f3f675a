/*
 * Registers the deals component, whose one method sits in the header.
 */
#include "shop/DealsManager.h"

REGISTER_COMPONENT(DealsManager)
