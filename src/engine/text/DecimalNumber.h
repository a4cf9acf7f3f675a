#pragma once

#include <string>
#include <string_view>

// A finite number as decimal digits, which is where Format does its rounding: 2.675f shows as "2.68", as it reads,
// although the nearest float lies just below.
class DecimalNumber {
public:
    // Takes "-123", "0.5" or "1.25e+10". `precision` is how many digits are written before exponents take over.
    DecimalNumber(std::string_view text, int precision);

    // Throws FormatError for an unknown format.
    void AppendTo(std::string& text, std::string_view format);

private:
    struct Picture {
        int minWholeDigits = 1;
        int minDecimals = 0;
        int maxDecimals = 0;
        bool grouped = false;
        std::string_view prefix;
        std::string_view suffix;
    };

    static Picture ReadPicture(std::string_view format);

    void AppendStandard(std::string& text, char letter, int count);
    void AppendPicture(std::string& text, const Picture& picture);
    void AppendGeneral(std::string& text, int significantDigits);
    void KeepDigits(int count);
    char DigitAt(int index) const;
    int digitCount() const { return static_cast<int>(digits.size()); }

    // The value is 0.digits × 10^point. The digits have no zeros at either end, so zero has none.
    std::string digits;
    int point = 0;
    bool negative = false;
    int precision;
};
