/*
 * Keeps one list of copies per template, keyed by the template's object id. Get makes the pool on
 * demand, returns the first copy that is switched off and otherwise adds one, so a pool grows with
 * the peak demand. Release only switches the object off, after which the next Get may hand it out,
 * so its former user must let go of it.
 */
#include "core/pools/PoolManager.h"

REGISTER_COMPONENT(PoolManager)

namespace {
constexpr int kDefaultPoolSize = 10;
}

void PoolManager::CreatePool(GameObject* source, int initialCount) {
    if (!source) throw GameError("a pool needs a template");
    const auto [entry, isNew] = poolDictionary.try_emplace(source->objectId());
    if (!isNew) return;
    entry->second.objects.reserve(std::max(initialCount, 0));
    entry->second.root = GameObject::Create(source->name(), &gameObject());
}

ObjectPool* PoolManager::Find(const GameObject* source) {
    if (!source || !exists()) return nullptr;
    auto& pools = instance()->poolDictionary;
    const auto found = pools.find(source->objectId());
    return found == pools.end() ? nullptr : &found->second;
}

Ref<GameObject> PoolManager::Get(GameObject* source) {
    instance()->CreatePool(source, kDefaultPoolSize);
    // CreatePool throws on null and otherwise leaves an entry, so Find has a pool to return here.
    ObjectPool& pool = *Find(source);
    for (const Ref<GameObject> object : pool.objects) {
        // Copies destroyed elsewhere leave empty entries, which are skipped here and removed in
        // FreePool.
        if (!object || object->activeSelf()) continue;
        object->BeginNewSpawn();
        object->SetActive(true);
        return object;
    }
    const Ref<GameObject> object = Instantiate(*source, pool.root);
    pool.objects.push_back(object);
    return object;
}

void PoolManager::Release(GameObject* g) {
    if (g) g->SetActive(false);
}

Ref<GameObject> PoolManager::GetPool(GameObject* source) {
    const ObjectPool* pool = Find(source);
    return pool ? pool->root : nullptr;
}

void PoolManager::FreePool(GameObject* source, bool alsoFreeMemory) {
    ObjectPool* pool = Find(source);
    if (!pool) return;
    pool->objects.RemoveIf([](Ref<GameObject> object) { return !object; });
    // The loops run over a copy, so the pool's own list may change while objects are switched off
    // or destroyed.
    const List<Ref<GameObject>> objects = pool->objects;
    if (!alsoFreeMemory) {
        std::for_each(objects.rbegin(), objects.rend(), Release);
        return;
    }
    for (GameObject* object : objects) Destroy(object);
    Destroy(pool->root);
    instance()->poolDictionary.erase(source->objectId());
}
