/*
 * Tests the thresholds from the largest down, so 12500 becomes 12.5K; negative numbers reach none
 * of them and are printed unshortened, whether whole or fractional.
 */
#include "core/numbers/NumberFormatter.h"

#include "engine/text/Format.h"

std::string NumberFormatter::FormatLong(int64_t number) {
    constexpr int64_t kFirstShortened = 10'000;
    return number < kFirstShortened ? std::to_string(number) : FormatFloat(static_cast<float>(number));
}

std::string NumberFormatter::FormatFloat(float number) {
    if (number >= 1e9f) return Format("{0:0.##}B", number / 1e9f);
    if (number >= 1e6f) return Format("{0:0.##}M", number / 1e6f);
    if (number >= 1e3f) return Format("{0:0.##}K", number / 1e3f);
    return ToText(number, "0.00");
}
