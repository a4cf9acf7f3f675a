#include "battle/abilities/ActivatedAbility.h"

// Only a performance, as long as its animation. All that comes of it is the work of the nodes that a use sets off.
class VenturaActivatedAbility : public ActivatedAbility {};

REGISTER_COMPONENT(VenturaActivatedAbility)
