#include "battle/powerups/PowerupsManager.h"

#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/model/Reward.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"

REGISTER_COMPONENT(PowerupsManager)

PowerupsManager::Table& PowerupsManager::activePowerups() {
    return GameLoadingManager::instance()->activePowerups;
}

void PowerupsManager::ActivatePowerupFromReward(const Reward& reward) {
    if (reward.rewardType == RewardType::Powerup) ActivatePowerup(reward.GetPrimaryTag());
}

void PowerupsManager::ActivatePowerup(std::string_view powerupType) {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;

    const auto powerup = std::make_shared<Powerup>();
    powerup->powerupType = powerupType;
    powerup->startTime = TimerUtility::CurrentTime();
    powerup->value = GetValueForPowerupType(powerupType);
    powerup->duration = TimeSpan::FromMinutes(GetDurationForPowerupType(powerupType));
    activePowerups()[powerupType][mission->missionId()] = powerup;
    powerup->RefreshBattle();
}

const Powerup* PowerupsManager::GetActivePowerupOfType(std::string_view powerupType, std::string_view missionId) {
    const Mission* current = MissionManager::CurrentMission();
    if (!exists() || (missionId.empty() && !current)) return nullptr;

    const auto* byMission = activePowerups().Find(powerupType);
    const auto* powerup = byMission ? byMission->Find(missionId.empty() ? current->missionId() : missionId) : nullptr;
    return powerup && !(*powerup)->IsExpired() ? powerup->get() : nullptr;
}

float PowerupsManager::GetActiveFactor(std::string_view powerupType) {
    const Powerup* powerup = GetActivePowerupOfType(powerupType);
    return powerup ? std::max(powerup->value, 1.0f) : 1;
}

float PowerupsManager::GetValueForPowerupType(std::string_view powerupType) {
    if (powerupType == PowerupType::Speed) return GameVars::valueSpeedPowerup;
    if (powerupType == PowerupType::AbilityCooldown) return GameVars::valueAbilityCooldownPowerup;
    if (powerupType == PowerupType::Gold) return GameVars::valueGoldPowerup;
    return 0;
}

float PowerupsManager::GetDurationForPowerupType(std::string_view powerupType) {
    if (powerupType == PowerupType::Speed) return GameVars::durationSpeedPowerup;
    if (powerupType == PowerupType::AbilityCooldown) return GameVars::durationAbilityCooldownPowerup;
    if (powerupType == PowerupType::Gold) return GameVars::durationGoldPowerup;
    return 0;
}

void PowerupsManager::OnUpdate() {
    // Until the server has told the time, a device's clock that runs ahead may end what is still running.
    const bool isTimeKnown = OnlineManager::instance()->IsCurrentTimeValid();
    List<std::shared_ptr<Powerup>> changed;
    for (auto& [type, byMission] : activePowerups()) {
        for (auto entry = byMission.begin(); entry != byMission.end();) {
            const auto& [missionId, powerup] = *entry++;
            const bool hasEnded = powerup->IsExpired();
            if (std::exchange(powerup->hasEnded, hasEnded) != hasEnded) changed.push_back(powerup);
            if (hasEnded && isTimeKnown) byMission.Remove(missionId);
        }
    }
    for (const auto& powerup : changed) powerup->RefreshBattle();
}
