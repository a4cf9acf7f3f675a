#pragma once

#include "core/singletons/LoomSingleton.h"

class GVNumber;

// Pending(map)
class OfflineProgressionMenu : public LoomSingleton<OfflineProgressionMenu> {
public:
    void ShowMenu(int levelCount, const GVNumber& gold) {}
};
