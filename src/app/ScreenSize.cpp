#include "app/ScreenSize.h"

#include "engine/base/Strings.h"

ScreenSize ScreenSize::Parse(std::string_view text) {
    constexpr int kShortestSide = 64;
    constexpr int kLongestSide = 8192;
    const auto sides = Strings::Split(text, "x");
    const auto side = [&](int index) {
        const int pixels = sides.count() == 2 ? Strings::TryParse<int>(sides[index]).value_or(0) : 0;
        if (pixels < kShortestSide || pixels > kLongestSide) Strings::ThrowNotA("size like 540x960", text);
        return pixels;
    };
    return {side(0), side(1)};
}
