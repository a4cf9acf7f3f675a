#pragma once

#include <string>

// One line of a story scene.
struct Dialogue {
    std::string characterID;
    std::string screenPos;
    int index = 0;
    std::string stringID;
};
