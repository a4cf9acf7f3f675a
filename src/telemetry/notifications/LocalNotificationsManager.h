#pragma once

#include "core/singletons/LoomSingleton.h"

ENUM(NotificationGroup, FreeRewards = 0, Expeditions = 5, Progression = 10, Missions = 15, Zeppelin = 20,
     NuggetGenerator = 25, Raid = 30);

struct NotificationDescriptor {
    // Both localised.
    std::string Title;
    std::string Message;
    // Unix seconds on the server-corrected clock.
    int64_t Timestamp = 0;
    NotificationGroup Group = NotificationGroup::FreeRewards;
};

// The reminders that the device shows while the game is in the background. It gets them at each pause and loses them at
// each resume. Features register theirs on OnLocalNotificationsWillSchedule, anew for each pause, or at any other time
// for every pause until they are due.
// Until the publisher's layer is ready there is no manager, and every operation does nothing.
class LocalNotificationsManager : public LoomSingleton<LocalNotificationsManager> {
public:
    // Title and message are locale keys or finished texts. An entry replaces an earlier one with the same title.
    static void ScheduleLocalNotificationWithTimestamp(std::string_view i_title, std::string_view i_message,
                                                       int64_t i_timestamp, NotificationGroup i_group);
    // The delay is in seconds.
    static void ScheduleLocalNotificationWithDelay(std::string_view i_title, std::string_view i_message,
                                                   int64_t i_delay, NotificationGroup i_group);
    static void RemoveNotification(std::string_view i_title);
    static bool CanSendNotifications(NotificationGroup i_group);

    static void ApplicationPaused(bool pauseStatus);

private:
    void OnStart() override;
    void ScheduleGenericNotifications();
    void HandToDevice();

    OrderedMap<std::string, NotificationDescriptor> ScheduledNotifications;
};
