#pragma once

#include "engine/time/DateTime.h"

// Notices that the machine has slept, or that the desktop has held back a window which nobody could see, and lets the
// engine pause as of then and resume. Without it the game would go on as if no time had passed.
class SleepWatch {
public:
    SleepWatch();

    // Once a frame.
    void Check();

private:
    DateTime lastCheck;
};
