#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class ButtonWrapper_UI2;
class Label;
class ProgressBar;
class RewardIcon;

// One tier of the task layout. Its bar runs from the tier before, so that the badges together make one track.
class RewardBadge : public Component {
public:
    enum class Aspect { eProgress, eCanClaim, eClaimed };

    // The save and the tier before may be null.
    void Initialize(SharedEventSave i_eventSave, std::shared_ptr<RewardModel> i_rewardDescriptor,
                    const RewardModel* i_prevReward);
    void RefreshXpValue();
    void OnRewardToolTip();

    FIELDS(progressBarRef, RequirementTextRef, buttonRef, claimedBadge, rewardIconRef)

private:
    void UpdateRewardStatus();
    void SetAspect(Aspect i_aspect);
    void OnClaimButtonPressed();

    Ref<ProgressBar> progressBarRef;
    Ref<Label> RequirementTextRef;
    Ref<ButtonWrapper_UI2> buttonRef;
    Ref<GameObject> claimedBadge;
    Ref<RewardIcon> rewardIconRef;

    std::shared_ptr<RewardModel> rewardDescriptorRef;
    SharedEventSave eventSaveRef;
};

// The strip of an event's tiers.
class RewardBadgeList : public Component {
public:
    void RefreshBadges(const SharedEventSave& i_eventSave, const EventTiers& i_rewards);
    void RefreshXpInBadges();
    void ClearBadges();

    FIELDS(badgeTemplate)

private:
    Ref<RewardBadge> badgeTemplate;
};
