#include "battle/driver/LevelManager.h"

#include "battle/driver/ZombiePool.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"

REGISTER_COMPONENT(LevelManager)

void LevelManager::OnPause(bool paused) {
    pauseStatus = paused;
    if (paused) {
        GameStateManager::Instance()->RequestSave(true);
        GameStateManager::Instance()->ForceSaveSynchronously();
    }
    OnlineManager::instance()->ApplicationPaused(paused);
}

int LevelManager::GetCurrentLevel() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentLevel() : 1;
}

int LevelManager::GetCurrentWave() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentWave() : 1;
}

// Pending(battle): everything below.
void LevelManager::OnCreate() {
    LoomSingleton::OnCreate();
    minPositionForTarget = spawnPoint.x - 10;
    minPositionOutsideScreen = minPositionForTarget + 5;
    playArea = {{-33, 0, spawnPointDownOffset}, {minPositionOutsideScreen, 1, spawnPointUpOffset}};
}
void LevelManager::OnQuit() {
    OnPause(true);
}
Routine LevelManager::BeginNextWave() {
    co_return;
}
Vec3 LevelManager::ClampPointToPlayArea(Vec3 point) const {
    return glm::clamp(point, playArea.min, playArea.max);
}
bool LevelManager::IsInPlayArea(Vec3 point) const {
    point.y = 0.5f;
    return ClampPointToPlayArea(point) == point;
}
void LevelManager::StartMission(std::string missionId) {}
void LevelManager::InitZombieSpawnData() {}
void LevelManager::SpawnWave(WaveType wtype) {}
void LevelManager::ZombieDied(Zombie* zombie) {}
void LevelManager::EndCurrentWave() {}
void LevelManager::ResetZombies() {}
int LevelManager::GetCurrentWaveForLevel() const {
    return {};
}
void LevelManager::SetCurrentWave(int wave) {}
void LevelManager::SetCurrentLevel(int level) {}
void LevelManager::SetCurrentWaveForLevel(int wave) {}
void LevelManager::IncrementWave() {}
void LevelManager::IncrementLevel() {}
void LevelManager::IncrementWaveForLevel() {}
void LevelManager::AdvanceToNextWave() {}
WaveType LevelManager::GetWaveType() const {
    return {};
}
void LevelManager::UpdateEnrageTimer(float dt) {}
void LevelManager::TriggerEnrage() {}
void LevelManager::ResetEnrage() {}
float LevelManager::GetEnrageTimerNormalized() const {
    return {};
}
void LevelManager::SendNodeProgress() {}
void LevelManager::BeginFightBoss() {}
Zombie* LevelManager::AcquireTarget(const Hero* hero, const List<Ref<Zombie>>* zombieList) const {
    return {};
}
Zombie* LevelManager::AcquireFarthestTarget(const Hero* hero) const {
    return {};
}
Zombie* LevelManager::AcquireStrongestTarget(const Hero* hero) const {
    return {};
}
List<Ref<Zombie>> LevelManager::GetZombies_OrderByHP(int number, bool sortAscending, bool bossesOnly) const {
    return {};
}
List<Ref<Zombie>> LevelManager::GetZombies_OrderByDistance(Vec3 destination, int number, bool sortAscending,
                                                           bool bossesOnly) const {
    return {};
}
Vec3 LevelManager::AcquireTargetForAOE(bool preferZombieTarget, bool preferZombieBosses) const {
    return {};
}
bool LevelManager::CheckIfBlocked(const Zombie* zombie) const {
    return {};
}
float LevelManager::GetRandomLane() const {
    return {};
}
Vec3 LevelManager::GetRandomPointInPlayArea() const {
    return {};
}
Vec3 LevelManager::GetRandomPointOutsidePlayArea() const {
    return {};
}
Hero* LevelManager::GetRandomHeroFromLevel(const Hero* exceptHero) const {
    return {};
}
bool LevelManager::IsMissionOngoing() const {
    return {};
}
bool LevelManager::IsCRUXMissionOngoing() const {
    return {};
}
void LevelManager::OnStart() {}
void LevelManager::OnUpdate() {}
void ZombiePool::Populate() {}
Zombie* ZombiePool::SpawnZombieFromPool(ZombieTypes type) {
    return {};
}
void ZombiePool::PositionZombie(Zombie* z) {}
void ZombiePool::Clear() {}
