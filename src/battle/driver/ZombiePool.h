#pragma once

#include "core/enums/ZombieTypes.h"
#include "core/singletons/LoomSingleton.h"

class Zombie;

// Keeps a pool for each kind of zombie, and hands out fresh ones at the entry column.
class ZombiePool : public LoomSingleton<ZombiePool> {
public:
    void Populate();
    // Throws for a kind that has no template.
    Zombie* SpawnZombieFromPool(ZombieTypes type);
    // At the entry column, in a random lane.
    void PositionZombie(Zombie* z);
    // Destroys every zombie, in play or not.
    void Clear();

    FIELDS(zombieTypes, zombieBossTypes)

private:
    // The first list has every kind, bosses included.
    List<Ref<Zombie>> zombieTypes;
    List<Ref<Zombie>> zombieBossTypes;
};
