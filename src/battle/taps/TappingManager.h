#pragma once

#include "core/singletons/LoomSingleton.h"

class Zombie;

// Pending(battle)
class TappingManager : public LoomSingleton<TappingManager> {
public:
    void DeselectZombie(Zombie* zombie) {}

    Ref<Zombie> followedZombie;
};
