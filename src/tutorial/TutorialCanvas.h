#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tutorial)
class TutorialCanvas : public LoomSingleton<TutorialCanvas> {};
