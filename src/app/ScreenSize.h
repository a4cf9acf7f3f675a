#pragma once

#include <string_view>

// A size in pixels as it is given on a command line: "540x960".
struct ScreenSize {
    // Throws for any other text, and for sizes that no screen has.
    static ScreenSize Parse(std::string_view text);

    int width = 0;
    int height = 0;
};
