#include "guilds/GuildsRaidsManager.h"

#include "missions/idle/OfflineProgressionManager.h"

REGISTER_COMPONENT(GuildsRaidsManager)

Mission::OfflineProgressionInfo GuildsRaidsManager::GetCurrentProgress(const Mission& mission) {
    return {.levelReached = mission.currentLevel(),
            .offlinePace = OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), mission)};
}
