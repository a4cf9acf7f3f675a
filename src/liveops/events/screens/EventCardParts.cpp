/*
 * The widgets an event card is built from: a pressable background, status labels, a subtitle and a
 * row of reward icons. They know nothing of events and show the values pushed into them. The
 * subtitle's setters pick a theme first, which decides the visible container, and then fill in its
 * text.
 */
#include "liveops/events/screens/EventCardParts.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "missions/screens/RewardIconList.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(EventCardBackground)
REGISTER_COMPONENT(EventCardLabels)
REGISTER_COMPONENT(EventCardSubtitleContainer)
REGISTER_COMPONENT(EventCardPreviewRewardsList)

void EventCardBackground::OnCreate() {
    // Registered once at creation. Later changes replace cardAction, so listeners don't pile up.
    buttonComponent->AddListener(this, &EventCardBackground::OnActionCB);
}

void EventCardBackground::SetSprite(const Sprite* sprite, bool isPreview) {
    // A null sprite keeps the current picture, but the grey setting still applies.
    if (sprite) backgroundRef->SetSprite(sprite);
    backgroundRef->SetGreyscale(isPreview);
}

void EventCardBackground::SetActionCallback(Callback action) {
    // Tested before the move below, which may leave action empty.
    buttonComponent->SetInteractable(static_cast<bool>(action));
    cardAction = std::move(action);
}

void EventCardLabels::SetTheme(Theme theme) {
    newCard->SetActive(theme == Theme::New);
    lockedCard->SetActive(theme == Theme::Locked);
}

void EventCardLabels::SetClaimCount(int count) {
    attentionCard->ShowSomethingToClaim(count);
}

void EventCardSubtitleContainer::SetTheme(Theme theme) {
    lockedContainer->SetActive(theme == Theme::Locked);
    // Disabled hides both containers, and so the whole subtitle.
    mainContainer->SetActive(theme != Theme::Locked && theme != Theme::Disabled);
    if (theme == Theme::Done) iconRef->SetSprite(checkmark);
    if (theme == Theme::Clock) iconRef->SetSprite(clockIcon);
}

void EventCardSubtitleContainer::SetExpires(DateTime end) {
    SetTheme(Theme::Clock);
    // Without this, an earlier countdown would go on writing to the same text each frame.
    refreshExpirationTime.Stop();
    refreshExpirationTime = StartRoutine(CountDownTo(end));
}

Routine EventCardSubtitleContainer::CountDownTo(DateTime end) {
    // Recomputes the time left from the clock each frame, so slow frames cause no drift. It ends
    // once the time is past, leaving the last text in place; an end already past writes no text.
    for (int64_t left; (left = TimerUtility::ConvertToTimestamp(end - TimerUtility::CurrentTime())) >= 0;) {
        subtitleTextRef->SetText(Locale::GetString("String_expires_in", TimerUtility::FormatSeconds(left)));
        co_await NextFrame();
    }
}

void EventCardSubtitleContainer::SetLocked(std::string_view label, std::string_view requirement) {
    SetTheme(Theme::Locked);
    lockLabelRef->SetText(label);
    lockedRequirementRef->SetText(Format("<color=yellow> {0} </color>", requirement));
}

void EventCardSubtitleContainer::SetDay(int day) {
    SetTheme(Theme::SevenDay);
    subtitleTextRef->SetText(Locale::GetString("String_Day_x", day));
}

void EventCardPreviewRewardsList::SetRewards(const RewardList& rewards) {
    // Goes by slots, not rewards: with three slots and one reward, the last two get null, and
    // rewards beyond the slots are not shown. An empty list therefore passes null to every slot.
    for (int i = 0; i < rewardsRef.count(); ++i)
        ShowRewardIfAny(rewardsRef[i]->gameObject(), rewards.HasIndex(i) ? rewards[i] : nullptr);
}
