#include "missions/idle/OfflineProgressionManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/idle/OfflineProgress.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(OfflineProgressionManager)
REGISTER_ACTIONS(OfflineProgressionManager, ShowZeppelinPopup)

namespace {

// What a flight sped up is forgotten once the next one takes its place.
void CreditSquads() {
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->started()) CreditAbsence(*mission);
    }
}

}  // namespace

float OfflineProgressionManager::GetOfflinePaceForTimestamp(DateTime time, const Mission& mission) {
    constexpr float kFastestPace = 5;
    constexpr float kSpeedupFactor = 0.5f;

    const TimeInterval& speedup = zeppelinTime();
    const bool spedUp = speedup.start < time && time < speedup.end;
    const float pace = GameVars::offlineProgressPace() * (spedUp ? kSpeedupFactor : 1);
    const float percentFaster =
        SkillsManager::GetRulesValue({}, AbilityId::OfflineProgressionSpeed, nullptr, false, mission.gameMode())
            .ToFloat_Unsafe();
    return std::max(kFastestPace, (pace - mission.offlineAccelerationSeconds()) / (1 + percentFaster / 100));
}

void OfflineProgressionManager::OnCreate() {
    LoomSingleton::OnCreate();
    RestartMonitor();
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Register(
        {this, &OfflineProgressionManager::OnLocalNotificationsSchedule});
}

TimeInterval& OfflineProgressionManager::zeppelinTime() {
    return GameLoadingManager::instance()->zeppelinTime;
}

TimeSpan OfflineProgressionManager::RemainingTimespan() {
    const DateTime now = TimerUtility::CurrentTime();
    return now < zeppelinTime().start ? TimeSpan::Zero() : zeppelinTime().end - now;
}

int64_t OfflineProgressionManager::GetActivateSpeedupValueSeconds() {
    constexpr int64_t kMinute = 60;
    const int64_t cap = GameVars::zeppelinMaxAdSpeedupMinutes * kMinute;
    const int64_t step = GameVars::zeppelinAdSpeedupValueMinutes * kMinute;
    const double remaining = RemainingSeconds();
    if (cap - remaining < GameVars::zeppelinPreventAdsPeriodMinutes * kMinute) return 0;
    return cap - remaining > step ? step : cap - static_cast<int64_t>(remaining);
}

bool OfflineProgressionManager::IsZeppelinUnlocked() {
    const Mission* gate = MissionManager::FindMission(MissionId::Raleigh);
    return gate && gate->finished();
}

void OfflineProgressionManager::RefreshSpeedUpStatus() {
    const auto status =
        IsZeppelinActiveByTime() ? ZeppelinSpeedupStatus::SpeedupActive : ZeppelinSpeedupStatus::NoSpeedup;
    if (std::exchange(speedupStatus, status) != status)
        GlobalCallbacks::OnOfflineProgressionSpeedupStatusChanged.NotifyAction();
}

ZeppelinAdStatus OfflineProgressionManager::GetAdStatus() {
    ZeppelinAdStatus status = ZeppelinAdStatus::NoFill;
    if (AdsManager::instance()->IsAdAvailable())
        status =
            GetActivateSpeedupValueSeconds() != 0 ? ZeppelinAdStatus::CanWatchAd : ZeppelinAdStatus::SpeedupFullCap;
    if (std::exchange(lastAdStatus, status) != status)
        GlobalCallbacks::OnOfflineProgressionSpeedupStatusChanged.NotifyAction();
    return status;
}

void OfflineProgressionManager::ShowZeppelinPopup() {
    PopupReferences& popups = *PopupReferences::instance();
    if (!IsZeppelinUnlocked()) {
        popups.ShowAdLocationLockedPopup();
    } else if (!OnlineManager::instance()->IsCurrentTimeValid()) {
        popups.ShowActionNotAvailableOfflinePopup();
    } else {
        popups.ShowZeppelinPopup([] { MapManager::instance()->EnableControls(); });
        MapManager::instance()->DisableControls(false);
    }
}

bool OfflineProgressionManager::RequestAd() {
    if (!OnlineManager::instance()->IsCurrentTimeValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return false;
    }
    if (!AdsManager::instance()->IsAdAvailable()) return true;
    // After a long video, the flight counts from here.
    CreditSquads();
    timeAdStarted = TimerUtility::CurrentTime();
    AdsManager::instance()->ShowAd(nullptr, "Zeppelin", {this, &OfflineProgressionManager::OnAdPaid}, true);
    return true;
}

void OfflineProgressionManager::OnAdPaid() {
    ActivateSpeedup();
    GetAdStatus();
    GuildsRaidsManager::instance()->SendAllNodeProgress();
    GlobalCallbacks::OnZeppelinSuccessfulCharge.NotifyAction();
}

void OfflineProgressionManager::ActivateSpeedup() {
    // A video that took longer was left running, and counts from its start.
    constexpr double kLongestAdSeconds = 300;
    const DateTime now = TimerUtility::CurrentTime();
    const DateTime adStart = std::exchange(timeAdStarted, std::nullopt).value_or(now);
    const DateTime from = (now - adStart).totalSeconds() > kLongestAdSeconds ? adStart : now;

    TimeInterval& window = zeppelinTime();
    if (window.end < from) {
        if (from == now) CreditSquads();
        window = {from, from};
    }
    window.end = window.end.AddSeconds(static_cast<double>(GetActivateSpeedupValueSeconds()));
    RestartMonitor();
}

void OfflineProgressionManager::ResetZeppelinStatus() {
    zeppelinTime().end = TimerUtility::CurrentTime().AddSeconds(-10);
    GetAdStatus();
    RefreshSpeedUpStatus();
}

void OfflineProgressionManager::RestartMonitor() {
    monitorZeppelinTimeRoutine.Stop();
    monitorZeppelinTimeRoutine = StartRoutine(MonitorZeppelinTime());
}

Routine OfflineProgressionManager::MonitorZeppelinTime() {
    do {
        RefreshSpeedUpStatus();
        co_await Seconds(1);
        // By the device's own clock, the window may seem to be over or yet to begin.
    } while (IsZeppelinActiveByTime() || !OnlineManager::instance()->IsCurrentTimeValid());
    RefreshSpeedUpStatus();
    GuildsRaidsManager::instance()->SendAllNodeProgress();
}

void OfflineProgressionManager::OnLocalNotificationsSchedule() {
    constexpr int kFirstUseReminderSeconds = 1800;
    if (!IsZeppelinUnlocked()) return;
    const auto schedule = [](std::string_view titleKey, std::string_view textKey, int delaySeconds) {
        LocalNotificationsManager::ScheduleLocalNotificationWithDelay(
            Locale::GetString(titleKey), Locale::GetString(textKey), delaySeconds, NotificationGroup::Zeppelin);
    };
    const TimeSpan left = zeppelinTime().end - TimerUtility::CurrentTime();
    if (left > TimeSpan::Zero()) {
        schedule("String_zepelin_notif_title", "String_zepelin_notif_content",
                 Math::TruncateToInt(left.totalSeconds()));
    } else if (zeppelinTime().end == DateTime::Min() && MissionManager::instance()->IsAnyMissionOngoing()) {
        schedule("String_Zeppelin_Progress_Faster", "String_Zeppelin_Notification_Activate", kFirstUseReminderSeconds);
    }
}
