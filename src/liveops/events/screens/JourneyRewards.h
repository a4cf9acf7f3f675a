#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

class ButtonWrapper_UI2;
class EventLayoutUiHeader;
class Label;
class Reward;
class RewardIcon;

// One day of the journey.
class LoginRewardReferences : public Component {
public:
    enum class State { eNotInit, eCanClaim, eClaimed, ePendingFuture, eShowDay };

    void Initialize(std::shared_ptr<Reward> reward, Callback claimAction);
    void SetState(State state);
    // Counts down, and then offers the reward.
    void UpdateRemainingTime(TimeSpan left);
    State state() const { return currentState; }
    GameObject& claimButton() const;

    FIELDS(collectButton, dayTextRef, rewardIconRef, rewardNameRef, claimedImageRef, day)

private:
    void RefreshState();
    Routine CountDownTo(DateTime due);

    Ref<ButtonWrapper_UI2> collectButton;
    Ref<Label> dayTextRef;
    Ref<RewardIcon> rewardIconRef;
    Ref<Label> rewardNameRef;
    Ref<GameObject> claimedImageRef;
    int day = 0;

    State currentState = State::eNotInit;
    Callback buttonCallback;
    RoutineHandle countdown;
};

// A new player's first seven days: one reward between two daily resets, in order, however many days are skipped.
class JourneyRewards : public Component {
public:
    void ShowContent();
    void HideContent();
    void Refresh();
    void ClaimReward(int day);
    // Null while no day can be claimed.
    GameObject* ClaimButton() const;

    FIELDS(headerRef, rewards)

private:
    void OnClaimPressed(int day);

    Ref<EventLayoutUiHeader> headerRef;
    // From the first day on.
    List<Ref<LoginRewardReferences>> rewards;
};
