#pragma once

#include <string>

#include "core/numbers/GVNumber.h"

// One of the small jobs that a new player is given: do something so many times, for some sugar.
class FtueTask {
public:
    // Completes the task when that reaches its target, except during the first mission.
    void IncreaseProgress(const GVNumber& amount = 1);
    int Target() const;
    bool IsDone() const { return progres >= GVNumber(Target()); }
    // In whole steps, and at most the target.
    int Count() const;

    std::string type;
    // The hero or the kind of weapon that it asks for, if any.
    std::string tag1;
    // The target, as text.
    std::string tag2;
    std::string stringId;
    GVNumber reward;
    int order = 0;
    GVNumber progres;
};
