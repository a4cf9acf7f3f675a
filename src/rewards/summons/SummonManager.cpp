#include "rewards/summons/SummonManager.h"

REGISTER_COMPONENT(SummonManager)
