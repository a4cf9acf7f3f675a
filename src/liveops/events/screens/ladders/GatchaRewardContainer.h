#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class ButtonWrapper_UI2;
class Image;
class RewardIcon;

// One cell of a ladder: the rewards of one step on one side, claimed together.
class GatchaRewardContainer : public Component {
public:
    enum class ButtonStatus { eLocked, eRestricted, eCanClaim, eAlreadyClaimed };

    struct Theme {
        FIELDS(buttonSprite)

        const Sprite* buttonSprite = nullptr;
    };

    void Initialize(SharedEventSave i_eventSave, SharedEvent i_eventDescriptor, std::shared_ptr<TaskModel> i_task,
                    int rewardTier, RewardRestriction i_restriction);
    ButtonStatus ClaimButtonStatus() const { return buttonStatus; }
    // Whether the points have come as far as its step.
    bool IsReached() const;
    int activeRewardsCount() const { return std::min(rewardsRef.count(), rewardIconsRef.count()); }

    FIELDS(rewardIconsRef, buttonRef, claimedImgRef, backgroundRef, lockedTheme, activeTheme)

private:
    void OnDisable() override;

    void RefreshClaimStatus();
    void SetButtonStatus(ButtonStatus status);
    void OnClaimButtonPressed();
    void OnUnlockRestrictionPressed();

    List<Ref<RewardIcon>> rewardIconsRef;
    Ref<ButtonWrapper_UI2> buttonRef;
    Ref<GameObject> claimedImgRef, backgroundRef;
    Theme lockedTheme, activeTheme;

    RewardRestriction restriction = RewardRestriction::None;
    SharedEvent eventDescriptor;
    SharedEventSave eventSaveRef;
    std::shared_ptr<TaskModel> taskDescriptorRef;
    EventTiers rewardsRef;
    ButtonStatus buttonStatus = ButtonStatus::eLocked;
};

// Gives a cell the look of its side of the pass.
class RewardAspect : public Component {
public:
    enum class Theme { ePremium, eStandard };

    void SetTheme(Theme theme);

    FIELDS(backgroundRef, premiumBackground, standardBackground)

private:
    Ref<Image> backgroundRef;
    const Sprite* premiumBackground = nullptr;
    const Sprite* standardBackground = nullptr;
};
