#pragma once

#include <string>

#include "core/numbers/GVNumber.h"

// Pending(tutorial)
class FtueTask {
public:
    std::string type;
    std::string tag1;
    std::string tag2;
    std::string stringId;
    GVNumber reward;
    int order = 0;
};
