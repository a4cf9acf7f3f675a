#include "battle/abilities/Taunting.h"

// Whistles every zombie over and washes them away.
class LagunaActivatedAbility : public BurstingTauntAbility {};

REGISTER_COMPONENT(LagunaActivatedAbility)
