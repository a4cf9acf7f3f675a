#include "battle/modes/EventTimerGameplay.h"

#include "battle/driver/LevelManager.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/tween/Animator.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(EventTimerGameplay)

namespace {
constexpr double kFinishingMinutes = 3;
constexpr char kFinishingClip[] = "EventFinishing";
}  // namespace

void EventTimerGameplay::OnCreate() {
    content->SetActive(false);
    animator = GetComponent<Animator>();
    animator->SetEnabled(false);
}

void EventTimerGameplay::OnUpdate() {
    Mission* mission = MissionManager::CurrentMission();
    if (!mission || !LevelManager::instance()->IsMissionOngoing()) return;

    const bool isTimed = mission->gameMode() == GameMode::Event || mission->gameMode() == GameMode::Crux;
    content->SetActive(isTimed);
    if (!isTimed) return;
    const TimeSpan timeLeft = mission->GetTimeLeftInEvent();
    ShowTime(timeLeft);
    SetFinishing(timeLeft.totalMinutes() <= kFinishingMinutes);
}

void EventTimerGameplay::ShowTime(TimeSpan timeLeft) {
    const std::optional<std::string> text =
        previousTimeLeft ? TimerUtility::FormatTimeIntervalIfDifferent(timeLeft, *previousTimeLeft)
                         : TimerUtility::FormatTimeInterval(timeLeft);
    if (!text) return;
    timerText->SetText(*text);
    previousTimeLeft = timeLeft;
}

void EventTimerGameplay::SetFinishing(bool finishing) {
    if (animator->enabled() == finishing) return;
    // The clip begins in the resting pose, which a disabled animator then holds.
    animator->Play(kFinishingClip, 0);
    animator->SetEnabled(finishing);
}
