#pragma once

#include "engine/scene/Component.h"

class ActivatedAbility;
class Zombie;

// Shares shots out, so that no zombie gets a second before each has had one.
class ZombieTurns {
public:
    // The first of them that has not had its turn, and now has. Null when all have.
    Zombie* TakeNext(const List<Ref<Zombie>>& zombies);
    void ForgetDead();
    // Forgets the dead, and begins a new round when as many living as that have had their turn.
    void StartOverAt(int zombieCount);
    void Clear() { hitZombies.clear(); }

private:
    List<SpawnRef<Zombie>> hitZombies;
};

// The zombies that hang on a lance, a harpoon or a blade. Corpses stay on it until they go back to their pool.
class ImpaledZombies {
public:
    // Leaves alone one that is on already.
    void Add(Zombie& zombie);
    bool Contains(const Zombie& zombie) const;
    void Clear() { zombies.clear(); }

    // Strings the first `most` along the direction, body to body, stunned for the rest of the ability.
    void LineUp(const ActivatedAbility& ability, Vec3 start, Vec3 direction, int most);
    // Each keeps its own depth.
    void DragTo(float x);

private:
    void DropPooled();

    List<SpawnRef<Zombie>> zombies;
};
