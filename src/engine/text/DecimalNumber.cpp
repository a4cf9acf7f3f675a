/*
 * Formats a number from its decimal text, so rounding works on decimal digits and not on binary
 * fractions. The constructor reduces the text to a sign, digits without outer zeros, and the
 * position of the point relative to the first digit. AppendTo chooses between general, lettered
 * and picture formats, which all end in AppendPicture unless the format is plain text. Formatting
 * rounds and shifts the stored number itself, so one object serves for one output.
 */
#include "engine/text/DecimalNumber.h"

#include <algorithm>
#include <cctype>

#include <fmt/format.h>

#include "engine/base/Strings.h"
#include "engine/text/Format.h"

namespace {

constexpr int kUnstated = -1;
constexpr int kDefaultDecimals = 2;
// Numbers below 0.0001 are written with an exponent.
constexpr int kLowestPlainPoint = -3;

// A letter with at most two digits, such as "N2". The format must not be empty, since its first
// character is read.
bool IsStandardFormat(std::string_view format) {
    return format.size() <= 3 && std::isalpha(static_cast<unsigned char>(format[0])) &&
           format.find_first_not_of("0123456789", 1) == format.npos;
}

}  // namespace

DecimalNumber::DecimalNumber(std::string_view text, int precision) : precision(precision) {
    negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    if (const size_t exponent = text.find('e'); exponent != text.npos) {
        point = Strings::Parse<int>(text.substr(exponent + 1));
        text = text.substr(0, exponent);
    }
    // The value is 0.DIGITS times ten to the power of `point`. "0.0123" starts with point 1, loses
    // one for each of its two leading zeros and ends as digits 123 with point -1. "1.5e3" gives
    // digits 15 with point 4.
    point += static_cast<int>(std::min(text.find('.'), text.size()));
    for (const char digit : text) {
        if (digit == '0' && digits.empty()) {
            --point;
        } else if (digit != '.') {
            digits += digit;
        }
    }
    // Rounds nothing, but drops trailing zeros and gives zero its one form, without a sign.
    KeepDigits(digitCount());
}

void DecimalNumber::AppendTo(std::string& text, std::string_view format) {
    if (format.empty()) return AppendGeneral(text, std::max(precision, digitCount()));
    if (IsStandardFormat(format)) {
        const int count = Strings::TryParse<int>(format.substr(1)).value_or(kUnstated);
        return AppendStandard(text, static_cast<char>(std::toupper(format[0])), count);
    }
    if (format.find_first_of("0#") == format.npos) {
        text += format;
        return;
    }
    // Moving the point two places multiplies by 100; the sign itself is written as part of the
    // prefix or suffix.
    if (Strings::Contains(format, "%")) point += 2;
    AppendPicture(text, ReadPicture(format));
}

DecimalNumber::Picture DecimalNumber::ReadPicture(std::string_view format) {
    const size_t first = format.find_first_of("0#.");
    const size_t end = std::min(format.find_first_not_of("0#.,", first), format.size());
    const std::string_view body = format.substr(first, end - first);
    const std::string_view whole = body.substr(0, body.find('.'));
    const std::string_view decimals = body.substr(std::min(whole.size() + 1, body.size()));
    // "#,##0.0#" gives one whole digit at least, one to two decimals, and grouping. When no 0
    // stands among the decimals, rfind's npos plus 1 wraps to 0.
    return {.minWholeDigits = static_cast<int>(std::ranges::count(whole, '0')),
            .minDecimals = static_cast<int>(decimals.rfind('0') + 1),
            .maxDecimals = static_cast<int>(decimals.size()),
            .grouped = Strings::Contains(whole, ","),
            .prefix = format.substr(0, first),
            .suffix = format.substr(end)};
}

void DecimalNumber::AppendStandard(std::string& text, char letter, int count) {
    const int decimals = count == kUnstated ? kDefaultDecimals : count;
    switch (letter) {
        case 'F': return AppendPicture(text, {.minDecimals = decimals, .maxDecimals = decimals});
        case 'N': return AppendPicture(text, {.minDecimals = decimals, .maxDecimals = decimals, .grouped = true});
        case 'D': return AppendPicture(text, {.minWholeDigits = std::max(count, 1)});
        case 'G': return AppendGeneral(text, count > 0 ? count : precision);
        case 'P':
            point += 2;
            return AppendPicture(text, {.minDecimals = decimals, .maxDecimals = decimals, .suffix = " %"});
        default: throw FormatError(fmt::format("\"{}\" is not a number format", letter));
    }
}

void DecimalNumber::AppendPicture(std::string& text, const Picture& picture) {
    // Comes before anything is written, because rounding can move the point and drop the sign:
    // 9.96 to one decimal becomes 10.0, and -0.001 to two decimals loses its minus.
    KeepDigits(point + picture.maxDecimals);
    if (negative) text += '-';
    text += picture.prefix;
    for (int place = std::max(point, picture.minWholeDigits); place > 0; --place) {
        text += DigitAt(point - place);
        // `place` counts down to the point, so commas follow places 4, 7 and so on: 1,234,567.
        if (picture.grouped && place > 1 && place % 3 == 1) text += ',';
    }
    const int decimals = std::max(digitCount() - point, picture.minDecimals);
    if (decimals > 0) text += '.';
    for (int place = 0; place < decimals; ++place) text += DigitAt(point + place);
    text += picture.suffix;
}

void DecimalNumber::AppendGeneral(std::string& text, int significantDigits) {
    KeepDigits(significantDigits);
    // A plain number has at most three zeros between the point and its first digit, so this
    // allowance never cuts a digit that was just kept.
    const Picture allDigits{.maxDecimals = significantDigits - kLowestPlainPoint};
    if (point >= kLowestPlainPoint && point <= significantDigits) return AppendPicture(text, allDigits);
    const int exponent = point - 1;
    // Leaves one digit before the point: 12345678 to three digits has point 8 and becomes
    // 1.23E+07.
    point = 1;
    AppendPicture(text, allDigits);
    text += fmt::format("E{:+03}", exponent);
}

void DecimalNumber::KeepDigits(int count) {
    // A half rounds away from zero, since the sign is kept apart: 2.5 becomes 3 and -2.5 becomes
    // -3.
    const bool roundsUp = DigitAt(count) >= '5';
    digits.resize(std::clamp(count, 0, digitCount()));
    // When rounding up, trailing nines would turn into zeros, so they go and the digit before them
    // takes the carry: 1996 to three digits becomes 2 with the point unchanged, which is 2000. If
    // only nines were kept, a 1 one place higher replaces them.
    digits.erase(digits.find_last_not_of(roundsUp ? '9' : '0') + 1);
    if (roundsUp && digits.empty()) {
        digits = "1";
        ++point;
    } else if (roundsUp) {
        ++digits.back();
    } else if (digits.empty()) {
        point = 0;
        negative = false;
    }
}

char DecimalNumber::DigitAt(int index) const {
    // Zeros outside the stored digits provide the padding on both sides of the number.
    return index >= 0 && index < digitCount() ? digits[index] : '0';
}
