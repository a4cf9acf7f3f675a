#pragma once

#include "heroes/screens/picker/HeroPicker.h"

class Mission;

// The last step from the map to a battle: the player fills the mission's slots and starts it.
class HeroSelectionScreen : public HeroPicker {
public:
    static Ref<HeroSelectionScreen> instance() { return instance_; }

    void ShowContent(std::string_view missionId);
    void Deselect(int slot) override;
    void RefreshStartButton() override;
    void StartMission();
    // Until it is next opened, the only way out is to start.
    void DisableCloseButtonAndBackAction();
    // Explains that holding a card opens the hero's page, and who stands in front.
    void ShowToolTip();

    DERIVED_FIELDS(HeroPicker, hintPlace)

private:
    void OnCreate() override;
    void OnDisable() override { missionStarts = false; }
    Routine AsyncStartMission(std::shared_ptr<Mission> mission);

    static inline Ref<HeroSelectionScreen> instance_;
    Ref<GameObject> hintPlace;
    bool missionStarts = false;
};
