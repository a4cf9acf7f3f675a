#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// A finger on the screen, or the mouse while its button is held. In pixels from the lower left corner.
struct Touch {
    Vec2 position{0};
    Vec2 deltaPosition{0};
    TouchPhase phase = TouchPhase::Began;
};

enum class EditKey { None, Backspace, Delete, Left, Right, Home, End, Enter };

// Either some typed text (UTF-8) or one editing key.
struct Keystroke {
    std::string text;
    EditKey key = EditKey::None;
};

// What the player does in this frame. It holds still for the whole frame.
namespace Input {

// Empty while nothing is pressed. A touch is seen to begin and to end in different frames, however brief it is.
const std::optional<Touch>& touch();
// Where the pointer is, pressed or not.
Vec2 pointerPosition();
bool pointerWentDown();
bool pointerWentUp();
bool pointerIsDown();
// Notches of the wheel, which stands in for a pinch: positive is away from the player, scrolling up or zooming in.
float wheel();
bool backPressed();
std::span<const Keystroke> keystrokes();

}  // namespace Input

// How the window, or a script in its place, tells of input. It shows in Input from the next BeginFrame on.
namespace InputFeed {

void MovePointer(Vec2 position);
void PressPointer(Vec2 position);
void ReleasePointer(Vec2 position);
// Ends a press without a click, as when the window loses the focus.
void CancelPointer();
void TurnWheel(float notches);
void PressBack();
void Type(std::string_view text);
void PressKey(EditKey key);

// The engine calls this at the start of each frame.
void BeginFrame();
// Forgets all input, waiting or current.
void Reset();

}  // namespace InputFeed
