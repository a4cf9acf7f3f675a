#pragma once

#include "core/singletons/LoomSingleton.h"

class GVNumber;

// Pending(map)
class OfflineProgressionMenu : public LoomSingleton<OfflineProgressionMenu> {
public:
    bool IsMenuActive() const { return false; }
    void CloseButtonPressed() {}
    void ShowMenu(int levelCount, const GVNumber& gold) {}
};
