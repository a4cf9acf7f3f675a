#include "battle/abilities/AbilityObjects.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"

Ref<GameObject> PooledObjects::Take(GameObject* source) {
    const Ref<GameObject> copy = PoolManager::Get(source);
    Add(*copy);
    return copy;
}

void PooledObjects::Add(GameObject& copy) {
    copies.RemoveIf([](const SpawnRef<Transform>& held) { return !held || !held->gameObject().activeSelf(); });
    copies.push_back(&copy.transform());
}

void PooledObjects::Stop(bool clear) {
    for (const Transform* copy : copies) {
        const Ref<ParticleSystem> particles = copy ? copy->GetComponent<ParticleSystem>() : nullptr;
        if (!particles) continue;
        particles->Stop();
        if (clear) particles->Clear();
    }
}

void PooledObjects::Release() {
    for (const Transform* copy : std::exchange(copies, {})) {
        if (copy) PoolManager::Release(&copy->gameObject());
    }
}

bool PooledObjects::AnyActive() const {
    return std::ranges::any_of(copies, [](const Transform* copy) { return copy && copy->gameObject().activeSelf(); });
}

Ref<ParticleSystem> PlayPooledParticles(GameObject& effect) {
    const Ref<ParticleSystem> particles = effect.GetComponent<ParticleSystem>();
    particles->stopAction = ParticleSystem::StopAction::Deactivate;
    particles->Play();
    return particles;
}

void TauntedZombies::Taunt(Zombie& zombie, Hero& hero) {
    if (Contains(zombie)) return;
    if (zombie.target != &hero) zombie.Taunt(&hero);
    entries.push_back({&zombie, &hero, nullptr});
}

void TauntedZombies::Taunt(Zombie& zombie, GameObject& decoy) {
    if (Contains(zombie)) return;
    zombie.Taunt(&decoy);
    entries.push_back({&zombie, nullptr, &decoy});
}

bool TauntedZombies::Contains(const Zombie& zombie) const {
    return std::ranges::any_of(entries, [&](const Entry& entry) { return entry.zombie.get() == &zombie; });
}

void TauntedZombies::Release() {
    for (const Entry& entry : std::exchange(entries, {})) {
        if (!entry.zombie || entry.zombie->IsDead()) continue;
        if (entry.hero) {
            entry.zombie->UnTaunt(entry.hero.get());
        } else {
            entry.zombie->UnTaunt(entry.decoy.get());
        }
    }
}
