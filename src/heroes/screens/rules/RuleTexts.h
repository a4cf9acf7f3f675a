#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Graphic.h"

class Rule;

// The wording that a rule's card and its popup share.
namespace RuleTexts {

std::string Colored(std::string_view text, Color color);
std::string Level(const Rule& rule);
// Empty when there is no such mission.
std::string UnlockMissionTitle(const Rule& rule);

}  // namespace RuleTexts
