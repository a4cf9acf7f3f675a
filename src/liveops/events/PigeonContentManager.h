#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(events): ask exists() first.
class PigeonContentManager : public LoomSingleton<PigeonContentManager> {
public:
    bool HasActiveContentOfType(std::string_view type) const { return false; }
};
