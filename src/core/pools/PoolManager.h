#pragma once

#include <unordered_map>

#include "core/singletons/LoomSingleton.h"

// The copies made of one template. A copy is free whenever it is switched off, by whoever.
struct ObjectPool {
    Ref<GameObject> root;
    List<Ref<GameObject>> objects;
};

// Hands out copies of templates again instead of making and destroying them: zombies, bullets, effects, coins.
class PoolManager : public LoomSingleton<PoolManager> {
public:
    // Makes no copy yet. A template that has a pool keeps it.
    void CreatePool(GameObject* source, int initialCount);

    // A free copy, activated and in a new spawn, or else a new one. Nothing else about it is reset.
    static Ref<GameObject> Get(GameObject* source);
    static void Release(GameObject* g);
    // The object that holds the copies; empty for a template without a pool.
    static Ref<GameObject> GetPool(GameObject* source);
    // Switches every copy off, or destroys the whole pool.
    static void FreePool(GameObject* source, bool alsoFreeMemory);

private:
    static ObjectPool* Find(const GameObject* source);

    std::unordered_map<ObjectId, ObjectPool> poolDictionary;
};
