#pragma once

#include <functional>

#include "engine/base/Errors.h"
#include "engine/base/Math.h"
#include "engine/time/DateTime.h"

// A fault of the game, where any other error may be one of the script.
class CaughtError : public GameError {
public:
    using GameError::GameError;
};

// The passing of time and the pointer's gestures. Each throws when the engine catches an error meanwhile.
namespace Hands {

void SetFrameRate(int framesPerSecond);
void RunFrame();
// Replaces the watcher before it.
void AfterEachFrame(std::function<void()> watcher);
// Keeps the news of towers, tournaments and guild events from coming up. They come again at the next launch after.
void HoldAnnouncements(bool held);
void RunFor(double seconds);
void Press(Vec2 point, double seconds = 0);
void Swipe(Vec2 from, Vec2 to);
// Over the middle of the screen.
void TurnWheel(float notches);
void PressBack();
// Minimises the game, and brings it back that much later.
void PutAway(TimeSpan span);
void FailOnCaughtErrors();

}  // namespace Hands
