#pragma once

#include <memory>

#include "engine/scene/Component.h"

class Button;
class Label;
class Reward;
class RewardIcon;
class SomethingToClaimBehavior;

// One rung of the cinema's ladder: locked, next in turn or earned.
class CinemaItem : public Component {
public:
    // A card beyond the last reward hides.
    void SetRewardIndex(int index);
    void UpdateFromReward();
    void OnWatchButton();

    FIELDS(adToClaim, rewardIndexText, nameText, watchParent, collectedParent, buttonText, rewardIcon, watchButton)

private:
    bool IsLast() const;

    Ref<SomethingToClaimBehavior> adToClaim;
    Ref<Label> rewardIndexText;
    Ref<Label> nameText;
    Ref<GameObject> watchParent;
    Ref<GameObject> collectedParent;
    Ref<Label> buttonText;
    Ref<RewardIcon> rewardIcon;
    Ref<Button> watchButton;
    int rewardIndex = 0;
    std::shared_ptr<Reward> reward;
};
