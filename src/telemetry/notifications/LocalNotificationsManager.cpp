/*
 * Keeps the pending reminders in a map and hands them to the device whenever the game pauses.
 * Features add entries at any time or from the scheduling callback, which HandToDevice fires just
 * before it walks the map. Resuming cancels what the device holds but leaves the map alone, so
 * lasting entries are handed over again at the next pause.
 */
#include "telemetry/notifications/LocalNotificationsManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "rewards/grant/RewardsManager.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(LocalNotificationsManager)

namespace {

// How long the nugget generator stands full before the player is told.
constexpr int64_t kFullGeneratorGraceSeconds = 300;

// Takes the nuggets in the wallet and those accrued offline off the maximum. With a maximum of
// 100, 40 in the wallet and 2.7 accrued, the room is 100 - 40 - 2 = 58.
int64_t SecondsUntilGeneratorIsFull() {
    RewardsManager& rewards = *RewardsManager::instance();
    const float accrued = rewards.GetOfflineNuggets();
    const int64_t room =
        rewards.maxNuggets() - InventoryManager::generalInventory().Item(ItemIds::kNugget) - Math::FloorToInt(accrued);
    // Already full, so the caller's grace period alone sets the delay.
    if (room < 1) return 0;
    const TimeSpan untilNext = rewards.GetTimeUntilNextNugget(accrued);
    // The first nugget is partly done and counts with its remaining time, the others in full. For
    // a room of 58, 90 seconds to the next and 5 minutes each, that is 90 + 57 * 300 = 17190
    // seconds.
    return Math::TruncateToLong(untilNext.totalSeconds()) +
           (room - 1) * Math::TruncateToLong(rewards.minutesPerNugget() * 60);
}

}  // namespace

void LocalNotificationsManager::OnStart() {
    // Clears reminders that an earlier run left on the device, since a fresh start comes without a
    // resume.
    QuillstoneSDK::CancelAllLocalNotifications();
    QuillstoneSDK::SetCustomNotificationIcon("gv_notif_icon_2");
    QuillstoneSDK::SetCustomLocalNotificationSound("pn_sound");
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Register(
        this, &LocalNotificationsManager::ScheduleGenericNotifications);
}

void LocalNotificationsManager::ScheduleLocalNotificationWithTimestamp(std::string_view i_title,
                                                                       std::string_view i_message, int64_t i_timestamp,
                                                                       NotificationGroup i_group) {
    if (!CanSendNotifications(i_group)) return;
    const auto localised = [](std::string_view text) {
        return Locale::StringExists(text) ? Locale::GetString(text) : std::string(text);
    };
    // The key is the title as passed in, before localising, so RemoveNotification must be given
    // the same text.
    instance()->ScheduledNotifications[std::string(i_title)] = {localised(i_title), localised(i_message), i_timestamp,
                                                                i_group};
}

void LocalNotificationsManager::ScheduleLocalNotificationWithDelay(std::string_view i_title, std::string_view i_message,
                                                                   int64_t i_delay, NotificationGroup i_group) {
    ScheduleLocalNotificationWithTimestamp(i_title, i_message, TimerUtility::CurrentTs() + i_delay, i_group);
}

void LocalNotificationsManager::RemoveNotification(std::string_view i_title) {
    if (exists()) instance()->ScheduledNotifications.Remove(i_title);
}

// Without both managers or the accepted policy the answer is no, whatever the group. Raid has no
// switch of its own and needs only these.
bool LocalNotificationsManager::CanSendNotifications(NotificationGroup i_group) {
    if (!exists() || !GameLoadingManager::exists()) return false;
    const NotificationSettings& settings = GameLoadingManager::instance()->notificationSettings;
    if (!settings.userPolicyAccepted) return false;
    switch (i_group) {
        case NotificationGroup::FreeRewards: return settings.freeRewardsOn;
        case NotificationGroup::Expeditions: return settings.expecitionsOn;
        case NotificationGroup::Progression: return settings.progressionOn;
        case NotificationGroup::Missions: return settings.missionsOn;
        case NotificationGroup::Zeppelin: return settings.zeppelinOn;
        case NotificationGroup::NuggetGenerator: return settings.nuggetGeneratorOn;
        case NotificationGroup::Raid: break;
    }
    return true;
}

void LocalNotificationsManager::ApplicationPaused(bool pauseStatus) {
    if (!exists()) return;
    if (!pauseStatus) return QuillstoneSDK::CancelAllLocalNotifications();
    instance()->HandToDevice();
}

void LocalNotificationsManager::HandToDevice() {
    // What the features add now holds for this pause alone: by the next one a squad that was stuck may have moved on.
    auto lasting = ScheduledNotifications;
    GlobalCallbacks::OnLocalNotificationsWillSchedule.NotifyAction();
    const int64_t now = TimerUtility::CurrentTs();
    for (const auto& [key, entry] : ScheduledNotifications) {
        // Entries that are due leave the lasting copy, not the map being walked, so the loop stays
        // valid. The delay passed on below is therefore at least one second.
        if (entry.Timestamp <= now) {
            lasting.Remove(key);
        } else if (CanSendNotifications(entry.Group)) {
            QuillstoneSDK::ScheduleLocalNotification(entry.Title, entry.Message, entry.Timestamp - now);
        }
    }
    // Puts back the copy made before the callback, which drops the entries that were new in this
    // pause.
    ScheduledNotifications = std::move(lasting);
}

void LocalNotificationsManager::ScheduleGenericNotifications() {
    // Not in the group Progression, whose switch only old saves can have on.
    ScheduleLocalNotificationWithTimestamp(
        Locale::GetString("String_mission_free_pn_title"), Locale::GetString("String_mission_free_pn_descr"),
        TimerUtility::ConvertToTimestamp(TimerUtility::NextRefreshDate()), NotificationGroup::FreeRewards);
    // Until this mission is finished, only the reminder about free missions is scheduled.
    if (!MissionManager::instance()->IsMissionFinished(MissionId::Burlington)) return;
    // A generator that is already full gives 0 + 300, a reminder five minutes after the pause.
    ScheduleLocalNotificationWithDelay(
        Locale::GetString("String_rules_notif_title"), Locale::GetString("String_rules_notif_content"),
        SecondsUntilGeneratorIsFull() + kFullGeneratorGraceSeconds, NotificationGroup::NuggetGenerator);
}
