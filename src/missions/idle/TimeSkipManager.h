#pragma once

#include "core/singletons/LoomSingleton.h"

// Pending(map): the screens that sell a skip.
class TimeSkipManager : public LoomSingleton<TimeSkipManager> {
public:
    // In sugarloaves, interpolated between the rows of the price table.
    static int GetPriceForSecondsSkipped(int seconds, float customRatio = 1);
};
