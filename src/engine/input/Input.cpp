#include "engine/input/Input.h"

#include <utility>
#include <vector>

#include "engine/scene/Engine.h"

FRAME_SYSTEM(Input, 0, InputFeed::BeginFrame)
ON_ENGINE_RESET(InputFeed::Reset)

namespace {

// Began, Ended and Canceled are the button's changes; Moved is any motion.
struct PointerChange {
    TouchPhase phase;
    Vec2 position;
};

struct InputState {
    std::vector<PointerChange> waitingChanges;
    std::vector<Keystroke> waitingKeystrokes;
    float waitingWheel = 0;
    int waitingBackPresses = 0;

    std::optional<Touch> touch;
    Vec2 pointerPosition{0};
    std::vector<Keystroke> keystrokes;
    float wheel = 0;
    bool backPressed = false;
} inputState;

// Takes motion up to and including the first change of the button, so that no press or release goes unseen.
std::optional<TouchPhase> TakePointerChanges(bool isDown) {
    std::vector<PointerChange>& changes = inputState.waitingChanges;
    std::optional<TouchPhase> buttonChange;
    auto next = changes.begin();
    for (; next != changes.end() && !buttonChange; ++next) {
        if (next->phase != TouchPhase::Canceled) inputState.pointerPosition = next->position;
        const bool presses = next->phase == TouchPhase::Began;
        if (next->phase != TouchPhase::Moved && presses != isDown) buttonChange = next->phase;
    }
    changes.erase(changes.begin(), next);
    return buttonChange;
}

void AdvanceTouch() {
    const bool wasDown = Input::pointerIsDown();
    const Vec2 before = inputState.pointerPosition;
    const std::optional<TouchPhase> buttonChange = TakePointerChanges(wasDown);
    if (!wasDown && !buttonChange) return inputState.touch.reset();

    const Vec2 delta = wasDown ? inputState.pointerPosition - before : Vec2(0);
    const TouchPhase held = delta == Vec2(0) ? TouchPhase::Stationary : TouchPhase::Moved;
    inputState.touch = Touch{inputState.pointerPosition, delta, buttonChange.value_or(held)};
}

}  // namespace

namespace Input {

const std::optional<Touch>& touch() {
    return inputState.touch;
}
Vec2 pointerPosition() {
    return inputState.pointerPosition;
}
bool pointerWentDown() {
    return touch() && touch()->phase == TouchPhase::Began;
}
bool pointerWentUp() {
    return touch() && (touch()->phase == TouchPhase::Ended || touch()->phase == TouchPhase::Canceled);
}
bool pointerIsDown() {
    return touch() && !pointerWentUp();
}
float wheel() {
    return inputState.wheel;
}
bool backPressed() {
    return inputState.backPressed;
}
std::span<const Keystroke> keystrokes() {
    return inputState.keystrokes;
}

}  // namespace Input

namespace InputFeed {

void MovePointer(Vec2 position) {
    inputState.waitingChanges.push_back({TouchPhase::Moved, position});
}
void PressPointer(Vec2 position) {
    inputState.waitingChanges.push_back({TouchPhase::Began, position});
}
void ReleasePointer(Vec2 position) {
    inputState.waitingChanges.push_back({TouchPhase::Ended, position});
}
void CancelPointer() {
    inputState.waitingChanges.push_back({TouchPhase::Canceled, Vec2(0)});
}
void TurnWheel(float notches) {
    inputState.waitingWheel += notches;
}
void PressBack() {
    ++inputState.waitingBackPresses;
}
void Type(std::string_view text) {
    inputState.waitingKeystrokes.push_back({std::string(text), EditKey::None});
}
void PressKey(EditKey key) {
    inputState.waitingKeystrokes.push_back({"", key});
}

void BeginFrame() {
    AdvanceTouch();
    inputState.wheel = std::exchange(inputState.waitingWheel, 0.f);
    inputState.backPressed = inputState.waitingBackPresses > 0;
    if (inputState.backPressed) --inputState.waitingBackPresses;
    inputState.keystrokes.clear();
    inputState.keystrokes.swap(inputState.waitingKeystrokes);
}

void Reset() {
    inputState = {};
}

}  // namespace InputFeed
