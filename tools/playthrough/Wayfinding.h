#pragma once

#include <initializer_list>
#include <string>

#include "engine/scene/Component.h"

class HeroSelectionScreen;

// How autoplay finds its way through the screens. Paths are as in a script.
namespace Wayfinding {

// With nothing over the battle, or over the map.
bool IsInBattle();
bool IsOnMap();
// Follows the tutorial's finger, and closes whatever is open, until one of the two holds. Throws when nothing helps.
void Settle();
void GoToMap();
// The same, until nothing more has come up for some seconds.
void AwaitQuietMap();
// Closes whatever covers that control. False when the control itself is gone.
bool ReturnTo(const Ref<GameObject>& control);

// These do nothing, and say so, when something else would take the press.
bool TapIfFree(const GameObject& button, double heldSeconds = 0);
bool TapIfThere(const std::string& path);
// Waits for each to open. Gives up at one that does not come, since a story or a popup may have come first.
void TapInTurn(std::initializer_list<const char*> paths);
// For what lies in a list or on the map. Throws when it cannot be brought into view.
void DragToAndTap(const GameObject& button);
void StartWithAnySquad(HeroSelectionScreen& picker);

}  // namespace Wayfinding
