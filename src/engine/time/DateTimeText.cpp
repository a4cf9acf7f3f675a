/*
 * Writes and reads dates by the same pattern elements, which TakeDateToken cuts one by one from
 * the front of a pattern. ToString turns each into text with WriteDateToken, while DateReader uses
 * each to take characters from its input and fill in its fields. TryParse gives every pattern it
 * tries a new reader, and the first one that Read and ReadZone both accept decides the result,
 * even when Finish then finds no valid date in it.
 */
#include <array>

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"
#include "engine/time/DateTime.h"

namespace {

// A tick is a ten-millionth of a second, so seven digits of fraction are a number of ticks.
constexpr size_t kFractionDigits = 7;
constexpr std::array<std::string_view, 12> kMonthNames = {"January",   "February", "March",    "April",
                                                          "May",       "June",     "July",     "August",
                                                          "September", "October",  "November", "December"};

// One element of a pattern: a run of one letter, or literal text, whose letter is 0.
struct DateToken {
    char letter;
    std::string_view text;
};

// The pattern must not be empty. From "yyyy-MM" it takes "yyyy" with the letter y, and the next
// call takes "-" with the letter 0.
DateToken TakeDateToken(std::string_view& pattern) {
    const std::string_view rest = pattern;
    if (rest[0] == '\'') {
        // A quote that is never closed runs to the end of the pattern.
        const size_t end = std::min(rest.find('\'', 1), rest.size());
        pattern.remove_prefix(std::min(end + 1, rest.size()));
        return {0, rest.substr(1, end - 1)};
    }
    const bool isField = std::string_view("yMdHhtmsfF").find(rest[0]) != rest.npos;
    // Literal characters come one at a time, so a point is always a token of its own, which Read
    // and ToString rely on.
    const size_t length = isField ? std::min(rest.find_first_not_of(rest[0]), rest.size()) : 1;
    pattern.remove_prefix(length);
    return {isField ? rest[0] : '\0', rest.substr(0, length)};
}

// Three letters in a pattern ask for the short form of a name.
std::string_view NameForWidth(std::string_view name, size_t width) {
    return width == 3 ? name.substr(0, 3) : name;
}

std::string WriteDateToken(const DateTime& time, DateToken token) {
    const size_t width = token.text.size();
    const auto padded = [width](int number) { return fmt::format("{:0{}}", number, width); };
    switch (token.letter) {
        case 'y': return padded(width <= 2 ? time.year() % 100 : time.year());
        case 'M':
            return width <= 2 ? padded(time.month()) : std::string(NameForWidth(kMonthNames[time.month() - 1], width));
        case 'd': return width <= 2 ? padded(time.day()) : std::string(NameForWidth(EnumName(time.dayOfWeek()), width));
        case 'H': return padded(time.hour());
        // Hour 0 gives 11 + 1 = 12, and hour 13 gives 0 + 1 = 1.
        case 'h': return padded((time.hour() + 11) % 12 + 1);
        case 't': return time.hour() < 12 ? "AM" : "PM";
        case 'm': return padded(time.minute());
        case 's': return padded(time.second());
        case 'f':
        case 'F': {
            // Padded before it is cut, so that leading zeros count: 0.05 s is 500000 ticks,
            // "0500000", and three letters give "050". Further digits are dropped, not rounded.
            std::string digits = fmt::format("{:07}", time.ticks() % TimeSpan::kTicksPerSecond).substr(0, width);
            // For all zeros the search returns npos, and npos + 1 is 0, so everything is erased.
            if (token.letter == 'F') digits.erase(digits.find_last_not_of('0') + 1);
            return digits;
        }
        default: return std::string(token.text);
    }
}

// Reads a text along a pattern, gathering the parts of a date.
class DateReader {
public:
    explicit DateReader(std::string_view text) : text(text) {}

    bool Read(std::string_view pattern) {
        while (!pattern.empty()) {
            const DateToken token = TakeDateToken(pattern);
            // The token is already off the pattern, so this looks at what follows it. When the
            // point is missing, the F token finds no digits and the fraction is 0.
            const bool isOptionalPoint = token.text == "." && pattern.starts_with('F');
            if (!ReadToken(token) && !isOptionalPoint) return false;
        }
        return true;
    }

    // Nothing, Z, +hh:mm or -hh:mm.
    bool ReadZone() {
        // Going through Read lets the Z token set the kind. If there is no Z nothing is taken, and
        // the sign can still be tried.
        if (text.empty() || Read("Z")) return true;
        const int sign = Skip("+") ? 1 : Skip("-") ? -1 : 0;
        int hours = 0, minutes = 0;
        if (sign == 0 || !ReadNumber(2, 2, hours)) return false;
        // The colon may be missing, so +0530 reads like +05:30, and +05 alone has no minutes.
        Skip(":");
        if (!text.empty() && !ReadNumber(2, 2, minutes)) return false;
        // The sign covers both parts: -05:30 is -330 minutes. Finish subtracts this to reach UTC.
        offset = TimeSpan::FromMinutes(sign * (hours * 60 + minutes));
        kind = DateTimeKind::Utc;
        return true;
    }

    std::optional<DateTime> Finish() const {
        if (!text.empty()) return std::nullopt;
        try {
            // 12 AM becomes 0, 12 PM stays 12 and 5 PM becomes 17.
            const int fullHour = afternoon ? hour % 12 + (*afternoon ? 12 : 0) : hour;
            // The constructor rejects numbers that fit the pattern but form no date, such as
            // February 30, and the catch turns that into an empty result.
            return DateTime(year, month, day, fullHour, minute, second, kind).AddTicks(fraction) - offset;
        } catch (const GameError&) {
            return std::nullopt;
        }
    }

private:
    bool ReadToken(DateToken token) {
        const size_t width = token.text.size();
        switch (token.letter) {
            case 'y':
                if (!ReadNumber(width, width, year)) return false;
                if (width <= 2) year += 2000;
                return true;
            // Needs as many digits as there are letters and takes at most two: M reads both 3 and
            // 12, while MM needs 03.
            case 'M': return ReadNumber(width, 2, month);
            case 'd': return ReadNumber(width, 2, day);
            case 'H':
            case 'h': return ReadNumber(width, 2, hour);
            case 't': afternoon = Skip("PM"); return *afternoon || Skip("AM");
            case 'm': return ReadNumber(width, 2, minute);
            case 's': return ReadNumber(width, 2, second);
            case 'F': return ReadFraction(width);
            default:
                if (!Skip(token.text)) return false;
                if (token.text == "Z") kind = DateTimeKind::Utc;
                return true;
        }
    }

    bool Skip(std::string_view expected) {
        if (!text.starts_with(expected)) return false;
        text.remove_prefix(expected.size());
        return true;
    }

    std::string_view TakeDigits(size_t most) {
        const std::string_view digits = text.substr(0, std::min(most, text.find_first_not_of("0123456789")));
        text.remove_prefix(digits.size());
        return digits;
    }

    bool ReadNumber(size_t leastDigits, size_t mostDigits, int& number) {
        const std::string_view digits = TakeDigits(mostDigits);
        // The digits are gone from the text and the field is overwritten even when there were too
        // few of them.
        number = Strings::TryParse<int>(digits).value_or(0);
        return digits.size() >= leastDigits;
    }

    bool ReadFraction(size_t mostDigits) {
        std::string digits(TakeDigits(mostDigits));
        // Fills up or cuts to ticks: "5" becomes 5000000, and an eighth or ninth digit is dropped.
        digits.resize(kFractionDigits, '0');
        fraction = Strings::Parse<int>(digits);
        return true;
    }

    std::string_view text;
    // Parts that a pattern does not mention keep these values, so a date alone means its midnight.
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, fraction = 0;
    // Unset means a 24-hour text, whose hour Finish leaves alone; false means AM.
    std::optional<bool> afternoon;
    TimeSpan offset;
    DateTimeKind kind = DateTimeKind::Unspecified;
};

}  // namespace

std::optional<DateTime> DateTime::TryParse(std::string_view text) {
    // A pattern that ends too early leaves text that ReadZone refuses, and the search goes on.
    // "1/5/2024 3:04:05 PM" leaves " PM" after the H pattern and so reaches the one with tt.
    static constexpr std::string_view kPatterns[] = {"yyyy-MM-ddTHH:mm:ss.FFFFFFFFF",
                                                     "yyyy-MM-dd HH:mm:ss.FFFFFFFFF",
                                                     "yyyy-MM-dd HH:mm.ss.FFFFFFFFF",
                                                     "yyyy-MM-ddTHH:mm",
                                                     "yyyy-MM-dd HH:mm",
                                                     "yyyy-MM-dd",
                                                     "M/d/yyyy H:mm:ss",
                                                     "M/d/yyyy h:mm:ss tt",
                                                     "M/d/yyyy H:mm",
                                                     "M/d/yyyy"};
    for (const std::string_view pattern : kPatterns) {
        // A failed attempt has already taken characters and set fields, so a reader cannot serve
        // twice.
        DateReader reader(Strings::Trim(text));
        if (reader.Read(pattern) && reader.ReadZone()) return reader.Finish();
    }
    return std::nullopt;
}

DateTime DateTime::Parse(std::string_view text) {
    if (const auto time = TryParse(text)) return *time;
    Strings::ThrowNotA("date", text);
}

std::string DateTime::ToString(std::string_view pattern) const {
    std::string text;
    while (!pattern.empty()) {
        const DateToken token = TakeDateToken(pattern);
        const std::string piece = WriteDateToken(*this, token);
        // The token before has already written the point, so it is taken back here: a whole second
        // ends in "05Z" and not "05.Z".
        if (token.letter == 'F' && piece.empty() && text.ends_with('.')) text.pop_back();
        text += piece;
    }
    return text;
}

void ParseText(std::string_view text, DateTime& out) {
    out = text.empty() ? DateTime::Min() : DateTime::Parse(text);
}

std::string ToText(const DateTime& time) {
    return time.ToString("yyyy-MM-ddTHH:mm:ss.FFFZ");
}
