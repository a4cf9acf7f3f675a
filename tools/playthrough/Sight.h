#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Script.h"
#include "engine/base/Random.h"
#include "engine/ui/events/EventSystem.h"

// What a player can see and reach on the screen. A target is a part of a visible text, in quotes, or the end of an
// object's path. What lies under a panel or a popup's backdrop is not visible.
namespace Sight {

bool IsVisible(const Command::Word& target);
// One of those that can be tapped now and whose path the test accepts, if there is any.
std::optional<Tappable> AnyControl(RandomGenerator& random,
                                   const std::function<bool(const std::string& path)>& accepts);
// Where to press. Throws when the target is hidden, or something else would take the press.
Vec2 PointOf(const Command::Word& target);
List<std::string> Texts();
// The visible labels whose text does not fit them.
List<std::string> ClippedLabels();
// The buttons under that path which overlap another of them, or the edge of the screen.
List<std::string> CrowdedButtons(const std::string& path);
// The visible labels that show a locale key for want of its text.
List<std::string> UntranslatedLabels();
// A line for each visible label and each thing that can be tapped.
std::string Describe();

}  // namespace Sight
