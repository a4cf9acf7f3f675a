/*
 * Registers the ability component that the header declares.
 */
#include "battle/combat/abilities/ActivatedAbility.h"

REGISTER_COMPONENT(ActivatedAbility)
