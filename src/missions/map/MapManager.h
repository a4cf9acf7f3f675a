#pragma once

#include "core/singletons/LoomSingleton.h"

class Mission;

// Pending(map)
class MapManager : public LoomSingleton<MapManager> {
public:
    void RefreshShopButton() {}
    void ResetMapTouch() {}
    void RefreshCityPlates() {}
    void SomethingHappensWithRaid(bool raidEnded) {}
    bool requestCityPlatesUpdate = false;
    std::shared_ptr<Mission> finishedMission;
    bool IsContentActive() const { return content && content->activeSelf(); }
    void HideMap() { content->SetActive(false); }
    void DisableControls(bool _blockEnableControls) {}
    void EnableControls() {}

    FIELDS(content)

    // Active while the map, and not a battle, is on the screen.
    Ref<GameObject> content;
};
