#pragma once

#include "core/singletons/LoomSingleton.h"

class Mission;

// Pending(events)
class EventCompleteWindow : public LoomSingleton<EventCompleteWindow> {
public:
    void ShowContent(Mission& mission) {}
};
