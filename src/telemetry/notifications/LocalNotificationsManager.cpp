#include "telemetry/notifications/LocalNotificationsManager.h"

REGISTER_COMPONENT(LocalNotificationsManager)
