#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "rewards/model/Reward.h"

class Button;
class Image;
class Label;
class RewardIcon;
class SomethingToClaimBehavior;
class Sprite;

// A card's picture, which is also what takes the press.
class EventCardBackground : public Component {
public:
    // Without a sprite the template's stays. A preview is grey.
    void SetSprite(const Sprite* sprite, bool isPreview);
    // A card without an action cannot be pressed.
    void SetActionCallback(Callback action);
    void OnActionCB() { cardAction(); }

    FIELDS(backgroundRef, buttonComponent)

private:
    void OnCreate() override;

    Ref<Image> backgroundRef;
    Ref<Button> buttonComponent;
    Callback cardAction;
};

// The marks on a card's corners.
class EventCardLabels : public Component {
public:
    enum class Theme { Standard, New, Locked };

    void SetTheme(Theme theme);
    void SetClaimCount(int count);

    FIELDS(attentionCard, newCard, lockedCard)

private:
    Ref<SomethingToClaimBehavior> attentionCard;
    Ref<GameObject> newCard, lockedCard;
};

// The line under a card's title: the time left, the journey's day, or what unlocks the event.
class EventCardSubtitleContainer : public Component {
public:
    enum class Theme { Disabled, Locked, Done, Clock, SevenDay };

    void SetTheme(Theme theme);
    void SetExpires(DateTime end);
    void SetLocked(std::string_view label, std::string_view requirement);
    void SetDay(int day);

    FIELDS(checkmark, clockIcon, iconRef, subtitleTextRef, mainContainer, lockedContainer, lockLabelRef,
           lockedRequirementRef)

private:
    Routine CountDownTo(DateTime end);

    const Sprite* checkmark = nullptr;
    const Sprite* clockIcon = nullptr;
    Ref<Image> iconRef;
    Ref<Label> subtitleTextRef;
    Ref<GameObject> mainContainer, lockedContainer;
    Ref<Label> lockLabelRef, lockedRequirementRef;
    RoutineHandle refreshExpirationTime;
};

// What a card pays next.
class EventCardPreviewRewardsList : public Component {
public:
    // As many as there are icons for.
    void SetRewards(const RewardList& rewards);

    FIELDS(rewardsRef)

private:
    List<Ref<RewardIcon>> rewardsRef;
};
