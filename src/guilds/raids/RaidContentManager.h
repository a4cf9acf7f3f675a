#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(raids)
class RaidContentManager : public LoomSingleton<RaidContentManager> {};
