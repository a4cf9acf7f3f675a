#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(analytics): the other groups.
ENUM(NotificationGroup, Expeditions = 5, Missions = 15);

// Pending(analytics)
class LocalNotificationsManager : public LoomSingleton<LocalNotificationsManager> {
public:
    void ApplicationPaused(bool paused) {}
    static void ScheduleLocalNotificationWithDelay(std::string_view title, std::string_view message, int delaySeconds,
                                                   NotificationGroup group) {}
};
