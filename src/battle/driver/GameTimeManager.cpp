#include "battle/driver/GameTimeManager.h"

#include "battle/driver/LevelManager.h"
#include "battle/driver/SpeedRule.h"
#include "battle/powerups/PowerupsManager.h"
#include "liveops/tournament/CruxManager.h"
#include "missions/model/MissionManager.h"
#include "telemetry/ads/AdsManager.h"

GameTimeManager::State GameTimeManager::state;

namespace {

float TournamentSpeed(float base) {
    const Ref<CruxManager> crux = CruxManager::instance();
    const bool isRunning = crux->HasValidTournamentAndValidTime() && crux->IsJoined();
    return isRunning ? base * crux->GetStatValue(Crux::UpgradeType::eGameSpeed) : base;
}

float BattleSpeed(const Mission& mission, float base) {
    const GameMode mode = mission.gameMode();
    if (mode == GameMode::Crux) return TournamentSpeed(base);

    const Powerup* powerup = PowerupsManager::GetActivePowerupOfType(PowerupType::Speed);
    const float boosted = powerup ? base * (1 + powerup->value / 100) : base;
    const bool obeysRule = mode == GameMode::Story || mode == GameMode::Raid;
    return obeysRule && SpeedRule::Of(mission).isActive ? boosted + 1 : boosted;
}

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
    // A video has frozen the battle, and recalculates when it ends.
    if (AdsManager::exists() && AdsManager::instance()->IsAdPlaying()) return;
    const Mission* mission = MissionManager::CurrentMission();
    const bool inBattle = mission && LevelManager::exists() && LevelManager::instance()->IsMissionOngoing();
    SetSpeedMultiplier(inBattle ? BattleSpeed(*mission, state.baseSpeedMultiplier) : 1);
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
