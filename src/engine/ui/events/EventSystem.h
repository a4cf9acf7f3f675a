#pragma once

#include <vector>

#include "engine/base/Math.h"

class Component;
class GameObject;

// Something that a player can tap now, and a point on the screen where a tap reaches it.
struct Tappable {
    GameObject* object;
    Vec2 position;
};

// Turns the pointer's input into calls on the handlers of PointerHandlers.h. Positions are in pixels.
namespace EventSystem {

// Canvas units that a press has to travel before it may become a drag.
inline constexpr float kDragThreshold = 20;

// The engine calls this once a frame, before the frame hooks.
void Update();

// The answer from the start of the frame, before any handler could close what was hit.
bool IsPointerOverInterface();
bool IsOverInterface(Vec2 position);
// The object whose handlers would get a press there; null when nothing is hit, or what is hit only blocks.
GameObject* PressTargetAt(Vec2 position);
// Leaves out what is covered or not interactable.
std::vector<Tappable> Tappables();

// For a handler whose next press would do or cost something else: hasty taps on the same spot go nowhere, as if another
// control had come up.
void EndTaps();

// The component that has the keyboard, if any. The one that loses it is told, if it is a FocusHandler.
Component* focus();
void SetFocus(Component* component);

}  // namespace EventSystem
