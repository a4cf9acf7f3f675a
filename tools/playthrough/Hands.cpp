/*
 * Plays the part of the user by feeding input and running the engine frame by frame. Gestures are
 * input events with frames between them, and all of these frames go through RunFrame, where time
 * moves on, background work is settled and caught errors are thrown. Only PutAway also steps the
 * engine while it is paused.
 */
#include "Hands.h"

#include "FrameTimes.h"
#include "engine/base/Errors.h"
#include "engine/base/Strings.h"
#include "engine/input/Input.h"
#include "engine/platform/Preferences.h"
#include "engine/render/Screen.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"
#include "liveops/events/NewEventsPopupManager.h"

namespace {

// A preference, so that it lasts through launches.
constexpr char kAnnouncementsHeld[] = "playthrough_announcements_held";

constexpr double kSecondsOfASwipe = 0.2;
// Enough for the last save to go up to the cloud.
constexpr int kPausedSteps = 20;

float frameSeconds = Engine::kFrameSeconds;
std::function<void()> frameWatcher;

}  // namespace

void Hands::SetFrameRate(int framesPerSecond) {
    frameSeconds = 1.f / static_cast<float>(framesPerSecond);
}

void Hands::HoldAnnouncements(bool held) {
    Preferences::SetInt(kAnnouncementsHeld, held);
}

void Hands::RunFrame() {
    // Repeated each frame, because the manager may come into being at any time.
    if (NewEventsPopupManager::exists())
        NewEventsPopupManager::instance()->gameObject().SetActive(!Preferences::GetInt(kAnnouncementsHeld));
    Clock::Advance(TimeSpan::FromSeconds(frameSeconds));
    FrameTimes::Step(frameSeconds);
    // Waiting here makes background work end within its frame, so that the outcome does not hang
    // on the timing of threads.
    if (!Workers::Settle()) throw GameError("background work never finished");
    FailOnCaughtErrors();
    // Comes last, so the watcher is not called for a frame that failed.
    if (frameWatcher) frameWatcher();
}

void Hands::AfterEachFrame(std::function<void()> watcher) {
    frameWatcher = std::move(watcher);
}

void Hands::RunFor(double seconds) {
    // At 60 frames a second, 0.5 seconds make 30 frames. Less than half a frame makes none.
    for (int64_t frames = Math::RoundToLong(seconds / frameSeconds); frames > 0; --frames) RunFrame();
}

void Hands::Press(Vec2 point, double seconds) {
    // Comes before the first frame of the press, so that this frame is charged to the control too.
    FrameTimes::NotePress(point);
    InputFeed::PressPointer(point);
    RunFrame();
    RunFor(seconds);
    InputFeed::ReleasePointer(point);
    RunFrame();
    RunFrame();
}

void Hands::Swipe(Vec2 from, Vec2 to) {
    InputFeed::PressPointer(from);
    const int frames = Math::RoundToInt(kSecondsOfASwipe / frameSeconds);
    // Runs one frame more than the count, to touch both ends: at 60 frames a second, 13 moves go
    // from 0/12 to 12/12 of the way.
    for (int frame = 0; frame <= frames; ++frame) {
        InputFeed::MovePointer(Math::Lerp(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
        RunFrame();
    }
    InputFeed::ReleasePointer(to);
    RunFrame();
}

void Hands::TurnWheel(float notches) {
    InputFeed::MovePointer(Screen::size() / 2.f);
    InputFeed::TurnWheel(notches);
    RunFrame();
}

void Hands::PressBack() {
    InputFeed::PressBack();
    RunFrame();
}

void Hands::PutAway(TimeSpan span) {
    Engine::SetPaused(true);
    for (int step = 0; step < kPausedSteps; ++step) {
        Workers::Settle();
        Engine::StepPaused();
    }
    // The clock leaps while the engine is still paused, so the game meets the whole span at once
    // when it resumes.
    Clock::Advance(span);
    Engine::SetPaused(false);
    RunFrame();
}

void Hands::FailOnCaughtErrors() {
    if (Errors::Any()) throw CaughtError("the engine caught: " + Strings::Join(Errors::Take(), "\n"));
}
