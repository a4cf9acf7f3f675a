#pragma once

#include "engine/scene/Component.h"

class Hero;
class ParticleSystem;
class Zombie;

// Copies that an ability took from pools. One that has since gone back, and on to someone else, is forgotten.
class PooledObjects {
public:
    Ref<GameObject> Take(GameObject* source);
    void Add(GameObject& copy);
    // Stops the effects among them. With `clear` their living particles go too.
    void Stop(bool clear);
    void Release();
    bool AnyActive() const;

private:
    List<SpawnRef<Transform>> copies;
};

// Plays a pooled effect, which goes back to its pool when it has run out.
Ref<ParticleSystem> PlayPooledParticles(GameObject& effect);

// The zombies that an ability has drawn to a hero or a decoy, so that it can let them go.
class TauntedZombies {
public:
    // Each leaves alone a zombie that is listed already.
    void Taunt(Zombie& zombie, Hero& hero);
    void Taunt(Zombie& zombie, GameObject& decoy);
    bool Contains(const Zombie& zombie) const;
    void Release();

private:
    struct Entry {
        SpawnRef<Zombie> zombie;
        Ref<Hero> hero;
        Ref<GameObject> decoy;
    };

    List<Entry> entries;
};
