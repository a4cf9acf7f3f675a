// EventsTutorial: out of the first city's battle to the events button, the journey's first gift, and a look at the
// rest.

#include "liveops/events/screens/EventCard.h"
#include "liveops/events/screens/EventsMenu.h"
#include "liveops/events/screens/JourneyRewards.h"
#include "liveops/events/screens/ShowEventsMenu.h"
#include "missions/model/MissionManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/FtueTargets.h"
#include "tutorial/MapIsClear.h"
#include "tutorial/goals/GoalManager.h"
#include "tutorial/hints/TutorialHints.h"

namespace {

// Claiming this tier of the daily quests is a good moment to ask for a rating.
constexpr int kRateUsTier = 5;
// A player who would rather fight on is left alone, and is led on at the next visit to the map.
constexpr double kSecondsOfInvitation = 12;

bool IsJourneyOpen() {
    return EventsMenu::instance()->journey()->gameObject().activeInHierarchy();
}

FtueCue LeaveBattleCue() {
    GameObject& mapButton = *TutorialHints::instance()->mapButton;
    if (MissionManager::CurrentMission()->missionId() != MissionId::Burlington || !FTUEui::CanBeTapped(mapButton))
        return {};
    return FtueCue::Suggest(mapButton, "String_ftue_events_leave").At(StorytellerAnchor::Cards);
}

FtueCue FirstGiftCue() {
    const EventsMenu& menu = *EventsMenu::instance();
    if (IsJourneyOpen()) {
        GameObject* claim = menu.journey()->ClaimButton();
        return claim ? FtueCue::Insist(*claim, "String_ftue_events_claim") : FtueCue{};
    }
    if (menu.IsOpen()) {
        const Ref<EventCard> card = menu.GetCard(0);
        return card ? FtueCue::Insist(card->gameObject(), "String_ftue_events_journey") : FtueCue{};
    }
    if (!MapIsClear() || GoalManager::instance()->HasCompletedGoal() || TutorialHints::instance()->IsPlayerExploring())
        return {};
    const Ref<ShowEventsMenu> button = ShowEventsMenu::EventsButton();
    return button && button->IsReady() ? FtueCue::Insist(button->gameObject(), "String_ftue_events_open") : FtueCue{};
}

FtueCue OtherEventsCue() {
    if (IsJourneyOpen()) return FtueCue::Insist(*FtueTargets::instance()->journeyClose, "String_ftue_events_tomorrow");
    const Ref<EventCard> card = EventsMenu::instance()->GetCard(1);
    return card ? FtueCue::Suggest(card->gameObject(), "String_ftue_events_others") : FtueCue{};
}

}  // namespace

void FTUEManager::AdvanceEvents() {
    using enum FTUE_Step;
    const FTUE_Step step = StepOf(FtueType::EventsTutorial);
    if (step == activateEvents && EventsManager::AreEventsUnlocked_FtueHack()) {
        MoveTo(FtueType::EventsTutorial, openEventsScreen, "events_unlocked");
        invitesToEventsUntil = Time::unscaledNow() + kSecondsOfInvitation;
        EventsManager::RefreshEvents();
    } else if (step == openEventsScreen && !GameLoadingManager::instance()->HasJourneyRewardClaim()) {
        MoveTo(FtueType::EventsTutorial, pointToOtherEvents);
    } else if (step == pointToOtherEvents && !EventsMenu::instance()->IsOpen()) {
        MoveTo(FtueType::EventsTutorial, endEventsTutorial, "events_menu_closed");
    }
}

void FTUEManager::EventsMenuShown() {
    if (StepOf(FtueType::EventsTutorial) == FTUE_Step::openEventsScreen)
        AnalyticsManager::instance()->SendTutorialStep(FtueType::EventsTutorial, "events_menu_open");
}

void FTUEManager::DailyRewardClaimed() {
    if (StepOf(FtueType::EventsTutorial) == FTUE_Step::openEventsScreen)
        MoveTo(FtueType::EventsTutorial, FTUE_Step::pointToOtherEvents, "journey_reward_claimed");
}

void FTUEManager::GenericEventMenuShown() {
    if (StepOf(FtueType::EventsTutorial) == FTUE_Step::pointToOtherEvents)
        MoveTo(FtueType::EventsTutorial, FTUE_Step::endEventsTutorial, "event_opened");
    RefreshCue();
}

void FTUEManager::EventRewardClaimed(const GlobalCallbacks::EventRewardClaimed& claim) {
    if (claim.eventDescriptor->dependencyTag == Gravewild::Events::kDailyTag &&
        claim.rewardDescriptor->rewardNo == kRateUsTier)
        CountTowardRateUs();
}

FtueCue FTUEManager::EventsCue() const {
    const FTUE_Step step = StepOf(FtueType::EventsTutorial);
    if (step == FTUE_Step::openEventsScreen) {
        if (!MissionManager::CurrentMission()) return FirstGiftCue();
        return Time::unscaledNow() < invitesToEventsUntil ? LeaveBattleCue() : FtueCue{};
    }
    if (step != FTUE_Step::pointToOtherEvents) return {};
    return AnyPopupIsOpen() ? RewardsPopupCue() : OtherEventsCue();
}
