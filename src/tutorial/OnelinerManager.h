#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class OnelinerManager : public LoomSingleton<OnelinerManager> {
public:
    void DisableAll() {}
};
