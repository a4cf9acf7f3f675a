#pragma once

#include "missions/idle/OfflineProgressionManager.h"

// What is left of the speed-up, as "3:05:09" or "27:00:00".
inline std::string ZeppelinTimeLeftText() {
    const TimeSpan left = std::max(OfflineProgressionManager::RemainingTimespan(), TimeSpan::Zero());
    return fmt::format("{}:{:02}:{:02}", Math::TruncateToLong(left.totalHours()), left.minutes(), left.seconds());
}

inline bool IsZeppelinFlying() {
    return OfflineProgressionManager::instance()->speedupStatus == ZeppelinSpeedupStatus::SpeedupActive;
}
