#include "Hands.h"

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"
#include "engine/input/Input.h"
#include "engine/routines/Workers.h"
#include "engine/scene/Engine.h"
#include "engine/time/Clock.h"

namespace {

constexpr int kFramesInASwipe = 12;

}  // namespace

void Hands::RunFrame() {
    Clock::Advance(TimeSpan::FromSeconds(Engine::kFrameSeconds));
    Engine::Step();
    if (!Workers::Settle()) throw GameError("background work never finished");
    FailOnCaughtErrors();
}

void Hands::RunFor(double seconds) {
    for (int64_t frames = Math::RoundToLong(seconds / Engine::kFrameSeconds); frames > 0; --frames) RunFrame();
}

void Hands::Press(Vec2 point, double seconds) {
    InputFeed::PressPointer(point);
    RunFrame();
    RunFor(seconds);
    InputFeed::ReleasePointer(point);
    RunFrame();
    RunFrame();
}

void Hands::Swipe(Vec2 from, Vec2 to) {
    InputFeed::PressPointer(from);
    for (int frame = 0; frame <= kFramesInASwipe; ++frame) {
        InputFeed::MovePointer(Math::Lerp(from, to, static_cast<float>(frame) / kFramesInASwipe));
        RunFrame();
    }
    InputFeed::ReleasePointer(to);
    RunFrame();
}

void Hands::PressBack() {
    InputFeed::PressBack();
    RunFrame();
}

void Hands::PutAway(TimeSpan span) {
    Engine::SetPaused(true);
    Workers::Settle();
    Clock::Advance(span);
    Engine::SetPaused(false);
    RunFrame();
}

void Hands::FailOnCaughtErrors() {
    if (Errors::Any()) throw GameError("the engine caught: " + Strings::Join(Errors::Take(), "\n"));
}
