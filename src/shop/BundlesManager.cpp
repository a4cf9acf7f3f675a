/*
 * Registers the bundles component, whose methods all sit in the header.
 */
#include "shop/BundlesManager.h"

REGISTER_COMPONENT(BundlesManager)
