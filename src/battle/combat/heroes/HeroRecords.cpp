/*
 * Registers a hero's animation, event and offset records as components.
 */
#include "battle/combat/heroes/HeroRecords.h"

REGISTER_COMPONENT(HeroAnimations)
REGISTER_COMPONENT(HeroEvents)
REGISTER_COMPONENT(HeroOffsets)
