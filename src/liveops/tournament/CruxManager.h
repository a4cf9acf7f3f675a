#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(tournament)
class CruxManager : public LoomSingleton<CruxManager> {};
