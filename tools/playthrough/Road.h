#pragma once

#include <string>

#include "engine/base/List.h"

class Mission;

// The way through the story.
namespace Road {

// These throw for an unknown id.
Mission& MissionOf(const std::string& id);
// The story's cities with a lower number, which include its prerequisites, and then the mission itself. The way to
// a hard city leads through the city that opens them, and through the hard ones before it.
List<std::string> To(const std::string& goalId);
// Marks them finished without a fight, and spends their rewards as autoplay does. The screens are not told.
void SkipTo(const std::string& goalId);

}  // namespace Road
