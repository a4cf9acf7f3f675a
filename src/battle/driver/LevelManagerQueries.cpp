#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/party/Party.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"

namespace {

constexpr int kAreaAttackCandidates = 3;
constexpr float kWanderLeftEdge = -10;
// Beyond the edge of the screen.
constexpr float kNearestFlight = 20;
constexpr float kFarthestFlight = 40;

float SquaredDistanceBetween(const Component& a, const Component& b) {
    const Vec3 offset = a.transform().position() - b.transform().position();
    return glm::dot(offset, offset);
}

bool IsTargetable(const Zombie* zombie) {
    return zombie && !zombie->IsDead() && zombie->IsOnScreen();
}

// Of equals, the earliest wins.
template <class Better>
Zombie* BestByDistance(const List<Ref<Zombie>>& zombies, const Hero& hero, Better isBetter) {
    Zombie* best = nullptr;
    float bestDistance = 0;
    for (Zombie* zombie : zombies) {
        if (!IsTargetable(zombie) || !zombie->activeAndEnabled()) continue;
        const float distance = SquaredDistanceBetween(*zombie, hero);
        if (best && !isBetter(distance, bestDistance)) continue;
        best = zombie;
        bestDistance = distance;
    }
    return best;
}

template <class Key>
List<Ref<Zombie>> RankTargets(const List<Ref<Zombie>>& zombies, bool bossesOnly, int number, bool highestFirst,
                              Key key) {
    List<Ref<Zombie>> ranked;
    for (Zombie* zombie : zombies) {
        if (IsTargetable(zombie) && (!bossesOnly || zombie->isBoss)) ranked.push_back(zombie);
    }
    ranked.Sort([&](Zombie* a, Zombie* b) { return highestFirst ? key(*b) < key(*a) : key(*a) < key(*b); });
    if (number >= 0 && number < ranked.count()) ranked.resize(number);
    return ranked;
}

}  // namespace

Zombie* LevelManager::AcquireTarget(const Hero* hero, const List<Ref<Zombie>>* zombieList) const {
    return BestByDistance(zombieList ? *zombieList : activeZombies, *hero, std::less());
}

Zombie* LevelManager::AcquireFarthestTarget(const Hero* hero) const {
    return BestByDistance(activeZombies, *hero, std::greater());
}

Zombie* LevelManager::AcquireStrongestTarget(const Hero* hero) const {
    const List<Ref<Zombie>> strongest = GetZombies_OrderByHP(1, true, false);
    return AcquireTarget(hero, &strongest);
}

List<Ref<Zombie>> LevelManager::GetZombies_OrderByHP(int number, bool sortAscending, bool bossesOnly) const {
    return RankTargets(activeZombies, bossesOnly, number, sortAscending,
                       [](const Zombie& zombie) { return zombie.currentHp; });
}

List<Ref<Zombie>> LevelManager::GetZombies_OrderByDistance(Vec3 destination, int number, bool sortAscending,
                                                           bool bossesOnly) const {
    return RankTargets(activeZombies, bossesOnly, number, sortAscending, [destination](const Zombie& zombie) {
        return glm::length(Vec2(zombie.transform().position() - destination));
    });
}

Vec3 LevelManager::AcquireTargetForAOE(bool preferZombieTarget, bool preferZombieBosses) const {
    if (preferZombieTarget) {
        List<Ref<Zombie>> candidates = GetZombies_OrderByHP(kAreaAttackCandidates, true, preferZombieBosses);
        if (candidates.empty()) candidates = GetZombies_OrderByHP(kAreaAttackCandidates, true, false);
        if (!candidates.empty()) return Random::Pick(candidates)->transform().position();
    }
    return {Random::Range(0.0f, minPositionForTarget), Random::Range(spawnPoint.y / 2, spawnPoint.y),
            Random::Range(spawnPointDownOffset, spawnPointUpOffset)};
}

bool LevelManager::CheckIfBlocked(const Zombie* zombie) const {
    const float x = zombie->transform().position().x;
    return std::ranges::any_of(activeZombies, [&](const Zombie* other) {
        if (!other || other->transform().position().x >= x) return false;
        const float reach = zombie->radius + other->radius;
        return SquaredDistanceBetween(*zombie, *other) < reach * reach;
    });
}

float LevelManager::GetRandomLane() const {
    return spawnPoint.z + Random::Range(spawnPointDownOffset, spawnPointUpOffset);
}

Vec3 LevelManager::GetRandomPointInPlayArea() const {
    return {Random::Range(kWanderLeftEdge, spawnPoint.x), 0, GetRandomLane()};
}

Vec3 LevelManager::GetRandomPointOutsidePlayArea() const {
    return {minPositionOutsideScreen + Random::Range(kNearestFlight, kFarthestFlight), 0, GetRandomLane()};
}

Vec3 LevelManager::ClampPointToPlayArea(Vec3 point) const {
    return glm::clamp(point, playArea.min, playArea.max);
}

bool LevelManager::IsInPlayArea(Vec3 point) const {
    point.y = playArea.min.y;
    return ClampPointToPlayArea(point) == point;
}

Hero* LevelManager::GetRandomHeroFromLevel(const Hero* exceptHero) const {
    List<Ref<Hero>> candidates = Party();
    candidates.RemoveIf([exceptHero](const Hero* hero) { return hero == exceptHero; });
    return candidates.empty() ? nullptr : Random::Pick(candidates).get();
}

bool LevelManager::IsMissionOngoing() const {
    if (!MapManager::exists()) return false;
    const Ref<GameObject> map = MapManager::instance()->content;
    return map && !map->activeSelf();
}

bool LevelManager::IsCRUXMissionOngoing() const {
    const Mission* mission = MissionManager::CurrentMission();
    return IsMissionOngoing() && mission && mission->gameMode() == GameMode::Crux;
}
