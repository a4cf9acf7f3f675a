/*
 * Turns colours into text and back. TryParse looks for a name first and then reads hex digits;
 * ParseText wraps it for callers that want an exception instead of an empty optional. ToText
 * writes '#' and eight digits, a form that TryParse reads back, but each channel is rounded to a
 * whole byte on the way.
 */
#include "engine/base/Color.h"

#include <charconv>

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/Math.h"

namespace {

// Compared exactly, so "White" finds nothing.
constexpr std::pair<std::string_view, Color> kNamedColors[] = {{"white", Colors::kWhite},
                                                               {"black", Colors::kBlack},
                                                               {"gray", Colors::kGray},
                                                               {"grey", Colors::kGray},
                                                               {"red", Colors::kRed},
                                                               {"green", Colors::kGreen},
                                                               {"blue", Colors::kBlue},
                                                               {"yellow", Colors::kYellow},
                                                               {"orange", Color::FromRgb(0xff8000)},
                                                               {"purple", Color::FromRgb(0xa020f0)},
                                                               {"clear", Colors::kClear}};

// Without the clamp a channel of 2 would become 510 and print as three digits, "1FE".
int ToByte(float channel) {
    return Math::RoundToInt(Math::Clamp01(channel) * 255);
}

}  // namespace

std::optional<Color> Color::TryParse(std::string_view text) {
    for (const auto& [name, color] : kNamedColors) {
        if (name == text) return color;
    }
    if (!text.starts_with('#')) return std::nullopt;
    uint32_t bits = 0;
    const char* end = text.data() + text.size();
    // Digits must reach the very end of the text. A lone "#" passes here, and so does a number too
    // long for 32 bits; the switch on the length turns both down.
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return std::nullopt;
    switch (text.size() - 1) {
        // Dividing by 15 maps F to exactly 1: "#F80" gives 1, 8/15 and 0, the same as "#FF8800".
        case 3: return Color{(bits >> 8) / 15.f, (bits >> 4 & 0xf) / 15.f, (bits & 0xf) / 15.f, 1};
        case 6: return FromRgb(bits);
        case 8: return FromRgb(bits >> 8, (bits & 0xff) / 255.f);
        default: return std::nullopt;
    }
}

std::string Color::ToHex() const {
    return fmt::format("{:02X}{:02X}{:02X}", ToByte(r), ToByte(g), ToByte(b));
}

void ParseText(std::string_view text, Color& out) {
    const auto color = Color::TryParse(text);
    if (!color) throw GameError(fmt::format("\"{}\" is not a colour", text));
    out = *color;
}

std::string ToText(const Color& color) {
    return fmt::format("#{}{:02X}", color.ToHex(), ToByte(color.a));
}
