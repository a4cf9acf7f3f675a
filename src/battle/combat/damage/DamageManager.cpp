#include "battle/combat/damage/DamageManager.h"

REGISTER_COMPONENT(DamageManager)
