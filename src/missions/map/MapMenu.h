#pragma once

#include "core/singletons/LoomSingleton.h"

class SomethingToClaimBehavior;

// Pending(map)
class MapMenu : public LoomSingleton<MapMenu> {
public:
    FIELDS(settingsNotification)

    Ref<SomethingToClaimBehavior> settingsNotification;
};
