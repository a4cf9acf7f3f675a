#pragma once

#include "core/singletons/LoomSingleton.h"
#include "core/time/TimerUtility.h"

class Mission;

ENUM(ZeppelinSpeedupStatus, None, NoSpeedup, SpeedupActive);
ENUM(ZeppelinAdStatus, None, NoFill, SpeedupFullCap, CanWatchAd);

// Sets the pace at which a mission fights on without the player, and keeps the zeppelin's window: a stretch of time,
// bought with videos, in which that pace is doubled. The window runs on while the game is closed.
class OfflineProgressionManager : public LoomSingleton<OfflineProgressionManager> {
public:
    // The seconds that an offline wave takes when it begins at that time.
    static float GetOfflinePaceForTimestamp(DateTime time, const Mission& mission);

    static TimeInterval& zeppelinTime();
    // Negative once the window is over.
    static TimeSpan RemainingTimespan();
    static double RemainingSeconds() { return std::max(0.0, RemainingTimespan().totalSeconds()); }
    static bool IsZeppelinActiveByTime() { return RemainingSeconds() > 0; }
    // What the next video would add.
    static int64_t GetActivateSpeedupValueSeconds();
    static bool IsZeppelinUnlocked();
    static bool CanShowSideIcon() { return IsZeppelinUnlocked(); }

    // Both raise OnOfflineProgressionSpeedupStatusChanged when they find a change.
    void RefreshSpeedUpStatus();
    ZeppelinAdStatus GetAdStatus();

    void ShowZeppelinPopup();
    // False without the server's time.
    bool RequestAd();
    void ActivateSpeedup();
    // Ends the window.
    void ResetZeppelinStatus();

    ZeppelinSpeedupStatus speedupStatus = ZeppelinSpeedupStatus::None;

private:
    void OnCreate() override;
    void OnAdPaid();
    void RestartMonitor();
    Routine MonitorZeppelinTime();
    void OnLocalNotificationsSchedule();

    RoutineHandle monitorZeppelinTimeRoutine;
    ZeppelinAdStatus lastAdStatus = ZeppelinAdStatus::None;
    std::optional<DateTime> timeAdStarted;
};
