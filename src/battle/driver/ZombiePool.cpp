#include "battle/driver/ZombiePool.h"

#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "engine/physics/NavAgent.h"

REGISTER_COMPONENT(ZombiePool)

namespace {
constexpr int kZombiePoolSize = 10;
constexpr int kBossPoolSize = 5;
}  // namespace

void ZombiePool::Populate() {
    for (Zombie* source : zombieTypes) PoolManager::instance()->CreatePool(&source->gameObject(), kZombiePoolSize);
    for (Zombie* source : zombieBossTypes) PoolManager::instance()->CreatePool(&source->gameObject(), kBossPoolSize);
}

Zombie* ZombiePool::SpawnZombieFromPool(ZombieTypes type) {
    const int index = zombieTypes.FindIndex([type](Ref<Zombie> source) { return source->Type == type; });
    if (index < 0) throw GameError(fmt::format("there is no template for zombies of kind {}", EnumName(type)));

    // A newly made zombie draws and a reused one does not, but both must get the same lane.
    const Random::State draws = Random::state();
    const Ref<Zombie> zombie = PoolManager::Get(&zombieTypes[index]->gameObject())->GetComponent<Zombie>();
    Random::state() = draws;
    PositionZombie(zombie);
    zombie->ResetZombie();
    return zombie;
}

void ZombiePool::PositionZombie(Zombie* z) {
    const Ref<LevelManager> battle = LevelManager::instance();
    z->agent->SetEnabled(false);
    z->agent->Warp({battle->spawnPoint.x, battle->spawnPoint.y, battle->GetRandomLane()});
}

void ZombiePool::Clear() {
    for (Zombie* source : zombieTypes) PoolManager::FreePool(&source->gameObject(), true);
    for (Zombie* source : zombieBossTypes) PoolManager::FreePool(&source->gameObject(), true);
}
