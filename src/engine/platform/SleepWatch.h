#pragma once

#include "engine/time/DateTime.h"

// Notices that the machine has slept, that the desktop has held back a window which nobody could see, or that the clock
// was set back, and lets the engine pause as of then and resume. Without it the game would go on as if no time had
// passed, or wait until the old time.
class SleepWatch {
public:
    SleepWatch();

    // Once a frame.
    void Check();

private:
    DateTime lastCheck;
};
