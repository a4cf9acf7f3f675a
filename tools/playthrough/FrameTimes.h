#pragma once

#include "engine/base/Math.h"

// Looks for hitches: draws every frame as a window would, and notes the main thread's longest after each control.
namespace FrameTimes {

void TurnOn();
// Runs a frame of the engine; until it is turned on, that is all it does.
void Step(float seconds);
// The frames from now on are charged to the control at that point.
void NotePress(Vec2 point);
void Print();

}  // namespace FrameTimes
