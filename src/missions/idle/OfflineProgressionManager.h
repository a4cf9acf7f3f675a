#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "ui/menus/AbsentScreen.h"

class Mission;

ENUM(ZeppelinSpeedupStatus, None, NoSpeedup, SpeedupActive);
ENUM(ZeppelinAdStatus, None, NoFill, SpeedupFullCap, CanWatchAd);

// Pending(map): the zeppelin that opens the speed-up window.
class OfflineProgressionManager : public LoomSingleton<OfflineProgressionManager> {
public:
    ZeppelinSpeedupStatus speedupStatus = ZeppelinSpeedupStatus::NoSpeedup;
    ZeppelinAdStatus GetAdStatus() const { return ZeppelinAdStatus::NoFill; }
    TimeSpan RemainingTimespan() const { return {}; }
    void ShowZeppelinPopup() { ShowLockedFeatureNotice(); }
    bool CanShowSideIcon() const { return false; }
    // The seconds that an offline wave takes when it begins at that time.
    static float GetOfflinePaceForTimestamp(DateTime time, const Mission& mission);
};
