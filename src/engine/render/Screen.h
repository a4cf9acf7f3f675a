#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/render/Bitmap.h"
#include "engine/scene/Delegate.h"

class Batcher;

// What the game is drawn on: the window, or nothing at all. Positions are in pixels from the lower left corner.
namespace Screen {

// 540 by 960 until a window or tool says otherwise.
int width();
int height();
Vec2 size();
void SetSize(int width, int height);
// Takes as much of a window as it can within the shapes that the game is laid out for: 3:7 to 3:4.
void FitInto(int windowWidth, int windowHeight);
// A taller screen is drawn at this height and stretched to its place in the window; 0 is no limit.
void SetHeightLimit(int pixels);
Event<>& resized();

// Frames a second; 0 leaves the pace to the display.
int frameCap();
void SetFrameCap(int framesPerSecond);
int refreshRate();
void SetRefreshRate(int framesPerSecond);
// Whether half the frames will do, since nobody is watching.
bool resting();
void SetResting(bool value);

// Draws over the world in every frame from now on, lower orders first. The batcher is set up for screen pixels.
void AddOverlay(int order, std::function<void(Batcher&)> draw);

// Where the screen lies in a window of that size.
Rect PlaceIn(Vec2 windowSize);
// Brings the screen's picture up to date with the cameras and the overlays, drawing only the parts that have changed.
// Returns whether there were any. It needs no window or display.
bool Refresh();
// Puts that picture into the middle of the window, with black bars where the window is larger.
void Show(Vec2 windowSize);
// The picture as the last Refresh left it.
Bitmap Read();
// Lays out, draws the whole picture afresh and reads it.
Bitmap Capture();

}  // namespace Screen
