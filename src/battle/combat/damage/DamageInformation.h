#pragma once

#include "engine/scene/Object.h"

class Hero;

// Pending(battle)
struct DamageInformation {
    Ref<Hero> sourceHero;
};
