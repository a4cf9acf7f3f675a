/*
 * Writes numbers and times to labels in the game's own formats. Fractions go through a fixed-point
 * integer, so that rounding follows the decimal digits of a float and not its binary value.
 * Magnitudes too large for that, and NaN, are left to the formatting library.
 */
#include "core/locale/MetagameTMPExtensions.h"

#include "core/numbers/GVNumber.h"
#include "engine/base/Strings.h"
#include "engine/text/TextBlock.h"
#include "engine/time/TimeSpan.h"

namespace {

// A float as the decimal number of seven significant digits that it reads as, in billionths.
constexpr int kSignificantDigits = 7;
constexpr int kFixedDecimals = 9;
constexpr int64_t kFixedOne = 1'000'000'000;
constexpr float kLargestFixed = 1e9f;

// 1234.5 is printed as 1.234500e+03. Its digits give 1234500, and the shift is 3 - 6 + 9 = 6, so
// the result is 1234500000000. The magnitude must be below kLargestFixed, which keeps the result
// under 10^18 and within 64 bits.
int64_t ToFixed(float magnitude) {
    fmt::memory_buffer buffer;
    fmt::format_to(fmt::appender(buffer), "{:.{}e}", magnitude, kSignificantDigits - 1);
    const std::string_view scientific(buffer.data(), buffer.size());
    const size_t mark = scientific.find('e');
    int64_t fixed = 0;
    for (const char digit : scientific.substr(0, mark)) {
        if (digit != '.') fixed = fixed * 10 + (digit - '0');
    }
    int shift = Strings::Parse<int>(scientific.substr(mark + 1)) - (kSignificantDigits - 1) + kFixedDecimals;
    for (; shift > 0; --shift) fixed *= 10;
    // Digits beyond the ninth decimal are cut off, not rounded.
    for (; shift < 0; ++shift) fixed /= 10;
    return fixed;
}

// Half of the last decimal is added, and digits are written only while a fraction remains: 2 is "2.00", 1.995 is "2".
void AppendRounded(fmt::memory_buffer& text, float value, int decimals) {
    // Written as a negation so that NaN, for which every comparison is false, takes this branch
    // too.
    if (!(std::abs(value) < kLargestFixed)) {
        fmt::format_to(fmt::appender(text), "{:.{}f}", value, decimals);
        return;
    }
    // For two decimals this becomes 5000000, which is 0.005. It is added to the magnitude, so
    // negative halves round away from zero.
    int64_t half = kFixedOne / 2;
    for (int place = 0; place < decimals; ++place) half /= 10;
    const int64_t rounded = ToFixed(std::abs(value)) + half;
    fmt::format_to(fmt::appender(text), "{}{}", value < 0 ? "-" : "", rounded / kFixedOne);

    int64_t fraction = rounded % kFixedOne;
    for (int place = 0; place < decimals && fraction != 0; ++place) {
        if (place == 0) text.push_back('.');
        // Each pass moves the next decimal in front of the point and keeps the rest.
        text.push_back(static_cast<char>('0' + fraction * 10 / kFixedOne));
        fraction = fraction * 10 % kFixedOne;
    }
}

void ShowRounded(TextBlock& label, float value, int decimals, std::string_view suffix = "") {
    fmt::memory_buffer text;
    AppendRounded(text, value, decimals);
    text.append(suffix);
    label.SetText({text.data(), text.size()});
}

}  // namespace

void MetagameTMPExtensions::SetGVNumber(TextBlock& text, const GVNumber& number, bool isInt) {
    const float mantissa = static_cast<float>(number.baseNumber());
    // The choice is made before rounding: 9.999 gets two decimals and reads "10.00", while 12.34
    // reads "12.3". Above tier 0, isInt has no effect.
    const int decimals = isInt && number.tier() == 0 ? 0 : number.baseNumber() < 10 ? 2 : 1;
    ShowRounded(text, mantissa, decimals, number.PrintTier());
}

void MetagameTMPExtensions::SetInt(TextBlock& text, int64_t nr) {
    text.SetText(fmt::format_int(nr).c_str());
}

void MetagameTMPExtensions::SetFloat(TextBlock& text, float nr) {
    ShowRounded(text, nr, 2);
}

void MetagameTMPExtensions::SetTimeShort(TextBlock& text, TimeSpan time, bool showHours) {
    text.SetText(showHours ? fmt::format("{}:{}:{}", time.hours(), time.minutes(), time.seconds())
                           : fmt::format("{}:{}", time.minutes(), time.seconds()));
}

bool ScrivexUtils::SetSafeText(TextBlock& tm, int number) {
    // Zero and negative numbers clear the label.
    tm.SetText(number > 0 ? fmt::format_int(number).c_str() : "");
    return true;
}

void ScrivexUtils::FormatNumber(int number, std::span<char> str) {
    // The zeros after the digits end the text, so the span needs room for one character more than
    // the number has.
    std::ranges::fill(str, '\0');
    if (number > 0) fmt::format_to_n(str.data(), str.size(), "{}", number);
}
