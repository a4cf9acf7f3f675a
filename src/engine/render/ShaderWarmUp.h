#pragma once

#include <string>

#include "engine/base/List.h"

// A driver finishes compiling a shader when it is first drawn with, which can take several frames' time. This draws
// with each of them out of sight, so that it happens behind the loading screen.
class ShaderWarmUp {
public:
    ShaderWarmUp();

    // Takes the next shader, if one is left.
    void Step();
    void Finish();

private:
    List<std::string> waiting;
};
