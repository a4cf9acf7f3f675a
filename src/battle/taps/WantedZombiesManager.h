#pragma once

#include "core/singletons/LoomSingleton.h"

class SkeletonData;
class WantedZombiePopup;

// The zombie that a mission introduces.
struct WantedZombieData {
    FIELDS(missionID, titleID, descriptionID, skeleton, skin, anim)

    std::string missionID;
    std::string titleID;
    std::string descriptionID;
    const SkeletonData* skeleton = nullptr;
    std::string skin;
    std::string anim;
};

// Puts up a wanted poster before the first wave of a mission that introduces a kind of zombie.
class WantedZombiesManager : public LoomSingleton<WantedZombiesManager> {
public:
    bool MissionHasWantedZombie(std::string_view missionID) const { return RowOf(missionID); }
    // For the current mission. Throws when it has no poster.
    void ShowWantedPopup();
    bool PopupClosed() const { return closedPopup; }

    FIELDS(zombieData, popupTemplate)

    List<WantedZombieData> zombieData;
    // Made at its first use, and kept.
    Ref<WantedZombiePopup> zombiePopup;

private:
    const WantedZombieData* RowOf(std::string_view missionID) const;
    void Dismiss();

    Ref<GameObject> popupTemplate;
    bool closedPopup = false;
};
