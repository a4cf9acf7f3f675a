/*
 * Registers two components that are written wholly in their header.
 */
#include "ui/widgets/decor/Rotate.h"

REGISTER_COMPONENT(Rotate)
REGISTER_COMPONENT(AnimationItem)
