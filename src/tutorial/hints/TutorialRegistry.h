#pragma once

#include "core/enums/TutorialEnums.h"

// What the names in the tutorials' schema stand for.
namespace TutorialRegistry {

// TutorialConditions.cpp. A condition without a check passes.
bool Passes(TutorialCondition condition);
// TutorialActions.cpp
void Perform(TutorialAction action);

}  // namespace TutorialRegistry
