/*
 * Fills one menu card in one of three ways: for a running event with its save, for a locked event
 * as a grey preview, or for the journey's daily rewards. Each way sets the title, background,
 * labels and border, then the parts that differ, such as the reward tier being worked toward or
 * the reason for the lock. A press comes back through OnCardActionCB, which hands the stored event
 * to the caller's callback.
 */
#include "liveops/events/screens/EventCard.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "core/util/CommonUtils.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/events/screens/DynamicContent.h"
#include "liveops/events/screens/EventCardParts.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/sprites/SpriteResourceLoader.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(EventCard)

namespace {

using Gravewild::Events::BorderThemeEnum;

constexpr int kWholeDayPercent = 100;

// A ladder's points come in whole steps, so its bar shows the count of the task that ends at the threshold.
int ProgressToward(int threshold, const EventModel& event, const EventSave& save) {
    // A standard event measures its tiers against the running total, so no task is looked up.
    if (event.layoutTheme == LayoutThemeType::eStandardEvent) return save.TotalProgress();
    for (const auto& task : event.TasksByNumber()) {
        if (TaskRules::NumberIn(task->Value1) != threshold) continue;
        const auto entry = save.GetTaskProgress(task->UniqueId);
        // A task without a saved entry has not been started and counts as 0.
        return entry ? TaskRules::NumberIn(entry->ProgressVal1) : 0;
    }
    // No task ends at this threshold, so the total stands in.
    return save.TotalProgress();
}

int PercentOfDaySince(DateTime time) {
    const double days = (TimerUtility::CurrentTime() - time).totalDays();
    // Capped at one day and cut down, not rounded: 12 hours give 50, and 23 hours 59 minutes give
    // 99, so 100 appears only once the full day has passed.
    return Math::TruncateToInt(std::min(days, 1.0) * kWholeDayPercent);
}

}  // namespace

void EventCard::InitializeActiveEvent(SharedEvent event, SharedEventSave save, OnCardPressed onPressed) {
    eventDescriptor = event;
    eventSave = save;
    cardPressedCallback = std::move(onPressed);
    titleRef->SetText(event->EventTitleCapsNoColor());
    cardBackgroundRef->SetSprite(event->cachedCard, false);
    cardBackgroundRef->SetActionCallback({this, &EventCard::OnCardActionCB});
    cardLabels->SetTheme(save->IsDiscovered() ? EventCardLabels::Theme::Standard : EventCardLabels::Theme::New);
    cardLabels->SetClaimCount(save->HasSomethingToClaim());
    if (event->scheduleModel.HasEndDate()) {
        subtitleContainer->SetExpires(event->scheduleModel.EndDate());
    } else {
        subtitleContainer->SetTheme(EventCardSubtitleContainer::Theme::Disabled);
    }
    ShowNextTier();
    dynamicContentRef->UpdateContent(*event);
    SetBorderTheme(event->borderTheme);
}

void EventCard::ShowNextTier() {
    const EventTiers& tiers = eventDescriptor->rewardsDefinitions;
    // Finds the first tier, in list order, that is still unclaimed and whose restriction the
    // player owns. Tiers the player can't have are passed over.
    const auto next = std::ranges::find_if(tiers, [this](const auto& tier) {
        return !eventSave->IsClaimed(*tier) && eventSave->UserOwnsRestriction(tier->restriction);
    });
    // The bar starts where the tier before it ended: with thresholds 100, 250 and 400 and the
    // first claimed, it runs from 100 to 250. An empty list also takes the 0 branch, as its begin
    // and end are equal, so next[-1] is never read there.
    const int from = next == tiers.begin() ? 0 : next[-1]->rewardThreshold;
    // Must return before next is dereferenced below, since here it is the end of the list.
    if (next == tiers.end()) {
        rewardList->SetRewards({});
        return ShowProgress(from, 0, 0);
    }
    const int to = (*next)->rewardThreshold;
    RewardList rewards;
    // Tiers can share a threshold, and their rewards are shown together: two tiers at 200 put two
    // rewards on the card.
    for (const auto& tier : tiers) {
        if (tier->rewardThreshold == to) rewards.push_back(tier->progressReward);
    }
    rewardList->SetRewards(rewards);
    ShowProgress(from, to, ProgressToward(to, *eventDescriptor, *eventSave));
}

void EventCard::ShowProgress(int from, int to, int value) {
    progressBar->DisableText();
    progressBar->SetValueMin(from);
    progressBar->SetValueMax(to);
    progressBar->SetValueCurrent(value);
}

void EventCard::InitializePreviewEvent(SharedEvent event) {
    eventDescriptor = event;
    titleRef->SetText(event->EventTitleCapsNoColor());
    cardBackgroundRef->SetSprite(event->cachedCard, true);
    // An empty callback makes the background's button not interactable, which matters because a
    // preview sets no cardPressedCallback.
    cardBackgroundRef->SetActionCallback({});
    cardLabels->SetTheme(EventCardLabels::Theme::Locked);
    ShowLockReason();
    rewardList->SetRewards({});
    progressBar->gameObject().SetActive(false);
    dynamicContentRef->UpdateContent(*event);
    SetBorderTheme(BorderThemeEnum::Blue);
}

void EventCard::ShowLockReason() {
    const std::string& eventId = eventDescriptor->ActiveAfterEvent;
    const std::string& missionId = eventDescriptor->ActiveAfterMission;
    // A required event takes precedence over a required mission. With neither, or with FTUE as the
    // mission, the subtitle is left untouched.
    if (!eventId.empty()) {
        const SharedEvent needed = EventsManager::GetEvent(eventId);
        // When the event can't be found, its id serves as the text key in place of a title.
        subtitleContainer->SetLocked(Locale::GetString("String_complete_event"),
                                     needed ? needed->EventTitleCapsNoColor() : Locale::GetString(eventId));
    } else if (!missionId.empty() && missionId != MissionId::FTUE) {
        const Mission* needed = MissionManager::FindMission(missionId);
        subtitleContainer->SetLocked(CommonUtils::FirstCharToUpper(Locale::GetString("String_complete_mission")),
                                     needed ? needed->LocalizedLocation() : "Err");
    }
}

void EventCard::InitializeLoginRewards(OnCardPressed onPressed) {
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    cardPressedCallback = std::move(onPressed);
    titleRef->SetText(EventModel::ProcessEventTitle(Locale::GetString("String_Journey_Menu_Title")));
    cardBackgroundRef->SetSprite(SpriteResourceLoader::instance()->LoadSpriteSync(
                                     "the_journey_begins_thumb", SpriteResourceLoader::Type::EventCard),
                                 false);
    cardBackgroundRef->SetActionCallback({this, &EventCard::OnCardActionCB});
    const int percent = PercentOfDaySince(profile.lastJourneyRewardCollected);
    ShowProgress(0, kWholeDayPercent, percent);
    cardLabels->SetTheme(EventCardLabels::Theme::Standard);
    // The claim badge follows the bar: 1 once a whole day has gone by since the last collection,
    // otherwise 0.
    cardLabels->SetClaimCount(percent >= kWholeDayPercent ? 1 : 0);

    // Walks up from day 1 to the first unclaimed reward and stops at the first day without one.
    // With days 1 and 2 claimed, the card shows day 3. If all are claimed, the loop runs out and
    // the rewards, subtitle and border stay as they were.
    for (int day = 1; const auto reward = profile.journeyStartRewards.ValueOr(day); ++day) {
        if (reward->rewardClaimed) continue;
        rewardList->SetRewards({reward});
        subtitleContainer->SetDay(day);
        return SetBorderTheme(BorderThemeEnum::Blue);
    }
}

void EventCard::SetBorderTheme(BorderThemeEnum theme) {
    // Only Orange has its own border and glow; other themes fall back to blue without glow.
    borderRef->SetSprite(theme == BorderThemeEnum::Orange ? orangeBorder : blueBorder);
    glowRef->SetActive(theme == BorderThemeEnum::Orange);
}

void EventCard::OnCardActionCB() {
    cardPressedCallback(eventDescriptor);
}
