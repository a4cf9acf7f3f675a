/*
 * Declares a card with three alternative Initialize methods, each filling the same widgets for a
 * different kind of content. What they store at the end of the class outlives the call, because a
 * later press reads it.
 */
#pragma once

#include "engine/scene/Component.h"
#include "liveops/events/screens/EventTypes.h"

class DynamicContent;
class EventCardBackground;
class EventCardLabels;
class EventCardPreviewRewardsList;
class EventCardSubtitleContainer;
class Image;
class Label;
class ProgressBar;

// One card of the events menu: a running event, a locked one, or the journey.
class EventCard : public Component {
public:
    // The journey's card passes no event.
    using OnCardPressed = Delegate<void(SharedEvent)>;

    // Dereferences both the event and the save straight away, so neither may be null.
    void InitializeActiveEvent(SharedEvent event, SharedEventSave save, OnCardPressed onPressed);
    void InitializePreviewEvent(SharedEvent event);
    void InitializeLoginRewards(OnCardPressed onPressed);
    void SetBorderTheme(Gravewild::Events::BorderThemeEnum theme);

    FIELDS(titleRef, cardBackgroundRef, cardLabels, rewardList, subtitleContainer, progressBar, borderRef, glowRef,
           orangeBorder, blueBorder, dynamicContentRef)

private:
    void OnCardActionCB();
    void ShowNextTier();
    void ShowLockReason();
    void ShowProgress(int from, int to, int value);

    Ref<Label> titleRef;
    Ref<EventCardBackground> cardBackgroundRef;
    Ref<EventCardLabels> cardLabels;
    Ref<EventCardPreviewRewardsList> rewardList;
    Ref<EventCardSubtitleContainer> subtitleContainer;
    Ref<ProgressBar> progressBar;
    Ref<Image> borderRef;
    Ref<GameObject> glowRef;
    const Sprite* orangeBorder = nullptr;
    const Sprite* blueBorder = nullptr;
    Ref<DynamicContent> dynamicContentRef;

    // Set for running and locked events, and passed to the callback on a press.
    SharedEvent eventDescriptor;
    // Set by InitializeActiveEvent alone, so ShowNextTier can run only after that.
    SharedEventSave eventSave;
    // Not set for a preview, whose button is off.
    OnCardPressed cardPressedCallback;
};
