#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(analytics)
class LocalNotificationsManager : public LoomSingleton<LocalNotificationsManager> {};
