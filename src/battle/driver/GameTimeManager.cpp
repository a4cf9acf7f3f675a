#include "battle/driver/GameTimeManager.h"

#include "battle/powerups/PowerupsManager.h"

GameTimeManager::State GameTimeManager::state;

namespace {
void ResetGameTime() {
    GameTimeManager::Reset();
}
}  // namespace
ON_ENGINE_RESET(ResetGameTime)

void GameTimeManager::SetSlowMotion(bool on) {
    state.slowMotion = on;
    UpdateGameTime();
}

void GameTimeManager::SetSpeedMultiplier(float multiplier) {
    state.speedMultiplier = multiplier;
    UpdateGameTime();
}

void GameTimeManager::SetBaseSpeedMultiplier(float multiplier) {
    state.baseSpeedMultiplier = multiplier;
    RecalculateSpeedMultiplier();
}

void GameTimeManager::RecalculateSpeedMultiplier() {
    SetSpeedMultiplier(1);
}

void GameTimeManager::UpdateGameTime() {
    Time::SetScale(realTimeScale());
    Time::SetFixedDelta(kDefaultFixedDeltaTime * realTimeScale());
}

float GameTimeManager::GetAbilityCooldownMultiplier() {
    return state.speedMultiplier * PowerupsManager::GetActiveFactor(PowerupType::AbilityCooldown);
}

void GameTimeManager::Reset() {
    state = {};
    UpdateGameTime();
}
