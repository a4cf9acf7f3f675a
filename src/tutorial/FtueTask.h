#pragma once

#include <string>

#include "core/numbers/GVNumber.h"

// Pending(tutorial)
class FtueTask {
public:
    void IncreaseProgress(const GVNumber& amount = 1) { progres += amount; }

    std::string type;
    std::string tag1;
    std::string tag2;
    std::string stringId;
    GVNumber reward;
    int order = 0;
    GVNumber progres;
};
