#include "battle/powerups/Powerup.h"

#include "battle/driver/GameTimeManager.h"
#include "core/events/NotificationCenter.h"
#include "core/time/TimerUtility.h"

TimeSpan Powerup::GetTimeLeft() const {
    return startTime + duration - TimerUtility::CurrentTime();
}

float Powerup::GetNormalizedProgress() const {
    if (duration <= TimeSpan()) return 0;
    return static_cast<float>(GetTimeLeft().totalMilliseconds() / duration.totalMilliseconds());
}

void Powerup::RefreshBattle() const {
    if (powerupType == PowerupType::Speed) GameTimeManager::RecalculateSpeedMultiplier();
    NotificationCenter::PostNotification("InvalidateCache");
}
