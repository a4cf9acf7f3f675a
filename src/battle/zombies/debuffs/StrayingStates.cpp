#include "battle/zombies/debuffs/StrayingStates.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "core/util/RandomLists.h"
#include "heroes/roster/HeroesManager.h"

namespace {

// How far beyond the edge of the screen a scared zombie feels safe.
constexpr float kSafeDistance = 20;
constexpr Vec3 kWayBack{-100, 0, 0};

}  // namespace

void ConfusedZombieState::Update(float dt) {
    timer -= dt;
    if (timer <= 0) {
        zombie.target = nullptr;
        zombie.targetPosition = LevelManager::instance()->GetRandomPointInPlayArea();
        timer = Random::Range(0.7f, 1.3f);
    }
    ZombieAdditiveState::Update(dt);
}

void ConfusedZombieState::End() {
    zombie.target = nullptr;
}

void ScaredZombieState::Update(float dt) {
    timer -= dt;
    if (timer <= 0) Flee();
    if (zombie.transform().position().x > LevelManager::instance()->minPositionOutsideScreen + kSafeDistance)
        ForceExpire();
    ZombieAdditiveState::Update(dt);
    if (duration > 0) return;

    TurnBack();
    if (stateParameter <= 0 || !Chances::Check(stateParameter)) zombie.QueueDieByHeroInstantly(sourceHero);
}

// A runner keeps to its line, so one that came back running would pass the heroes and never attack.
void ScaredZombieState::End() {
    zombie.walk->shouldRun = false;
}

void ScaredZombieState::Flee() {
    zombie.target = nullptr;
    zombie.targetPosition = zombie.walk->runDestination = LevelManager::instance()->GetRandomPointOutsidePlayArea();
    zombie.walk->shouldRun = true;
    timer = Random::Range(2.f, 3.f);
}

void ScaredZombieState::TurnBack() {
    const Vec3 position = zombie.transform().position();
    zombie.target = HeroesManager::instance()->GetClosestHero(position);
    zombie.targetPosition = zombie.walk->runDestination = position + kWayBack;
}
