#pragma once

#include "core/singletons/LoomSingleton.h"

// Prices the skipping of a wait. Charging for it, and shortening the wait, are up to the caller.
class TimeSkipManager : public LoomSingleton<TimeSkipManager> {
public:
    // In sugarloaves, interpolated between the rows of the price table.
    static int GetPriceForSecondsSkipped(int seconds, float customRatio = 1);
};
