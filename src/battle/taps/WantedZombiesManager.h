#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(battle)
class WantedZombiesManager : public LoomSingleton<WantedZombiesManager> {
public:
    bool MissionHasWantedZombie(std::string_view missionID) const { return false; }
    void ShowWantedPopup() {}
    bool PopupClosed() const { return true; }
};
