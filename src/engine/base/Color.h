/*
 * A plain value of four floats with arithmetic per channel, some constants, and the conversions to
 * and from text. The arithmetic does not clamp, so results may leave the range 0 to 1; ToHex and
 * ToText clamp only the text they write.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Red, green, blue and straight alpha, each from 0 to 1. Opaque white unless told otherwise.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    // Bits above the low 24 are ignored. 0xff8000 gives r = 1, g = 128/255 and b = 0.
    static constexpr Color FromRgb(uint32_t rgb, float alpha = 1) {
        return {(rgb >> 16 & 0xff) / 255.f, (rgb >> 8 & 0xff) / 255.f, (rgb & 0xff) / 255.f, alpha};
    }
    // "#RGB", "#RRGGBB", "#RRGGBBAA" or a name such as "yellow".
    static std::optional<Color> TryParse(std::string_view text);

    // "RRGGBB".
    std::string ToHex() const;
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // Alpha is added, subtracted and multiplied like the rest: opaque white minus opaque red has
    // alpha 0.
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    bool operator==(const Color&) const = default;
};

namespace Colors {
inline constexpr Color kWhite{1, 1, 1, 1};
inline constexpr Color kBlack{0, 0, 0, 1};
inline constexpr Color kGray{0.5f, 0.5f, 0.5f, 1};
inline constexpr Color kRed{1, 0, 0, 1};
inline constexpr Color kGreen{0, 1, 0, 1};
inline constexpr Color kBlue{0, 0, 1, 1};
inline constexpr Color kYellow{1, 0.92f, 0.016f, 1};
inline constexpr Color kClear{0, 0, 0, 0};
}  // namespace Colors

// Throws GameError on text that TryParse turns down, and then leaves `out` as it was.
void ParseText(std::string_view text, Color& out);
std::string ToText(const Color& color);
