/*
 * Fills patterns such as "{0,8:F2}" for Format and writes single values for ToText. FormatList
 * copies plain text and hands each braced item to AppendItem, which splits it, lets the argument
 * write itself at the end of the text, and pads what was added. The held type picks an AppendValue
 * overload, where decimal formats go through DecimalNumber; custom types are written by their own
 * ToText.
 */
#include "engine/text/Format.h"

#include <cmath>

#include <fmt/format.h>

#include "engine/base/Strings.h"
#include "engine/text/DecimalNumber.h"
#include "engine/text/Utf8.h"

namespace {

constexpr int kWidestItem = 1000;

// Text takes no format, so one that is given is ignored.
void AppendValue(std::string& text, std::string_view value, std::string_view) {
    text += value;
}

template <std::integral Integer>
void AppendValue(std::string& text, Integer value, std::string_view format) {
    if (format.empty()) {
        text += std::to_string(value);
    } else if (format.size() <= 3 && (format[0] == 'X' || format[0] == 'x')) {
        const int width = Strings::TryParse<uint8_t>(format.substr(1)).value_or(1);
        text += fmt::format(fmt::runtime(format[0] == 'X' ? "{:0{}X}" : "{:0{}x}"), value, width);
    } else {
        DecimalNumber(std::to_string(value), std::numeric_limits<uint64_t>::digits10).AppendTo(text, format);
    }
}

template <std::floating_point Real>
void AppendValue(std::string& text, Real value, std::string_view format) {
    constexpr int kPrecision = std::same_as<Real, float> ? 7 : 15;
    if (!std::isfinite(value)) {
        text += std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    } else if (format.empty() || format == "R") {
        DecimalNumber(fmt::format("{}", value), kPrecision).AppendTo(text, "");
    } else {
        // Rounding to the type's reliable digits first hides binary error: 2.675f becomes
        // 2.675000e+00, which F2 then rounds up to 2.68. One digit stands before the point, hence
        // the minus one.
        DecimalNumber(fmt::format("{:.{}e}", value, kPrecision - 1), kPrecision).AppendTo(text, format);
    }
}

[[noreturn]] void FailPattern(std::string_view pattern, std::string_view problem) {
    throw FormatError(fmt::format("\"{}\" {}", pattern, problem));
}

// Cuts the text at the separator and returns what followed it.
std::optional<std::string_view> CutTail(std::string_view& text, char separator) {
    const size_t at = text.find(separator);
    if (at == text.npos) return std::nullopt;
    return std::exchange(text, text.substr(0, at)).substr(at + 1);
}

// Returns whether the item, the text between two braces, is well formed and has its argument.
bool AppendItem(std::string& text, std::string_view item, std::span<const FormatArgument> arguments) {
    // The colon is cut first because a format may hold commas itself: "0,8:#,##0" gives the format
    // "#,##0", then the width 8 and the index 0.
    const std::string_view format = CutTail(item, ':').value_or("");
    const auto width = Strings::TryParse<int>(CutTail(item, ',').value_or("0"));
    const auto index = Strings::TryParse<size_t>(item);
    if (!index || *index >= arguments.size() || !width || *width < -kWidestItem || *width > kWidestItem) return false;

    const size_t start = text.size();
    arguments[*index].AppendTo(text, format);
    if (*width == 0) return true;
    // Counts characters, not bytes, so accented text still lines up in columns. Text wider than
    // the width is kept whole.
    const int padding = std::abs(*width) - Utf8::Length(std::string_view(text).substr(start));
    // Width 5 puts two spaces before "abc", and -5 puts them after it.
    if (padding > 0) text.insert(*width > 0 ? start : text.size(), padding, ' ');
    return true;
}

}  // namespace

void FormatArgument::AppendTo(std::string& text, std::string_view format) const {
    std::visit(
        [&]<class T>(const T& held) {
            if constexpr (std::same_as<T, Custom>) {
                text += held.text(held.address, format);
            } else {
                AppendValue(text, held, format);
            }
        },
        value);
}

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string text;
    for (size_t at = 0; at < pattern.size(); ++at) {
        const char character = pattern[at];
        if (character != '{' && character != '}') {
            text += character;
        } else if (at + 1 < pattern.size() && pattern[at + 1] == character) {
            // Writes one brace of a doubled pair and steps over the other.
            text += pattern[at++];
        } else {
            // An item ends at the first closing brace, so a format cannot contain one.
            const size_t close = pattern.find('}', at);
            if (character == '}' || close == pattern.npos) FailPattern(pattern, "has an unbalanced brace");
            const std::string_view item = pattern.substr(at + 1, close - at - 1);
            if (!AppendItem(text, item, arguments)) FailPattern(pattern, fmt::format("cannot fill {{{}}}", item));
            at = close;
        }
    }
    return text;
}
