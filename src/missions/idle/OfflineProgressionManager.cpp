#include "missions/idle/OfflineProgressionManager.h"

#include "core/tuning/GameVars.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/Mission.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(OfflineProgressionManager)

float OfflineProgressionManager::GetOfflinePaceForTimestamp(DateTime time, const Mission& mission) {
    constexpr float kFastestPace = 5;
    constexpr float kSpeedupFactor = 0.5f;

    const TimeInterval& speedup = GameLoadingManager::instance()->zeppelinTime;
    const bool spedUp = speedup.start < time && time < speedup.end;
    const float pace = GameVars::offlineProgressPace() * (spedUp ? kSpeedupFactor : 1);
    const float percentFaster =
        SkillsManager::GetRulesValue({}, AbilityId::OfflineProgressionSpeed, nullptr, false, mission.gameMode())
            .ToFloat_Unsafe();
    return std::max(kFastestPace, (pace - mission.offlineAccelerationSeconds()) / (1 + percentFaster / 100));
}
