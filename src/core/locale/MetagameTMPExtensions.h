#pragma once

#include <cstdint>
#include <span>

class GVNumber;
class TextBlock;
class TimeSpan;

// Writes numbers into labels without allocating, so that counters can do so in every frame.
namespace MetagameTMPExtensions {

// "5.00", "123.5", "1.50K", "2.00AA". With `isInt`, a number below 1000 has no decimals.
void SetGVNumber(TextBlock& text, const GVNumber& number, bool isInt = false);
void SetInt(TextBlock& text, int64_t nr);
// With two decimals.
void SetFloat(TextBlock& text, float nr);
// "1:5:7", or "5:7": without days or leading zeros.
void SetTimeShort(TextBlock& text, TimeSpan time, bool showHours);

}  // namespace MetagameTMPExtensions

// The digits of a positive number; any other has none.
namespace ScrivexUtils {

bool SetSafeText(TextBlock& tm, int number);
// Fills the rest of `str` with zero characters.
void FormatNumber(int number, std::span<char> str);

}  // namespace ScrivexUtils
