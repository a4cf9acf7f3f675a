#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(missions)
class MiningManager : public LoomSingleton<MiningManager> {};
