#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(rewards)
class SummonManager : public LoomSingleton<SummonManager> {};
