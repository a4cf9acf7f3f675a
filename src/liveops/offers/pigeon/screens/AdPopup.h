#pragma once

#include "ui/popups/BasePopup.h"

class ButtonWrapper_UI2;
class Label;
class Reward;

// Offers a reward for a video, and comes again after the video to pay it.
class AdPopup : public BasePopup {
public:
    static constexpr char kPlacement[] = "Drone";

    void SetReward(std::shared_ptr<Reward> r, bool adFinished);
    bool IsQuestion() const override;

    DERIVED_FIELDS(BasePopup, description, rewardParent, rewardDescription, activateButton)

private:
    void PerformClose() override;
    void CleanUp() override;
    void WatchAd();

    Ref<Label> description;
    Ref<GameObject> rewardParent;
    Ref<Label> rewardDescription;
    Ref<ButtonWrapper_UI2> activateButton;
    std::shared_ptr<Reward> reward;
    bool isEarned = false;
};
