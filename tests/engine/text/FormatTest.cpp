#include "engine/text/Format.h"

#include <gtest/gtest.h>

#include "engine/text/Utf8.h"
#include "engine/tween/Ease.h"

TEST(Format, WritesNumbersInEachFormat) {
    const struct {
        double value;
        const char* format;
        const char* expected;
    } cases[] = {{1.5, "0.##", "1.5"},
                 {2, "0.##", "2"},
                 {0.005, "0.##", "0.01"},
                 {-0.004, "0.##", "0"},
                 {0.0004, "0.00", "0.00"},
                 {99.995, "0.00", "100.00"},
                 {2.5, "0", "3"},
                 {7, "00", "07"},
                 {0.5, "#.#", ".5"},
                 {-1234567.891, "N2", "-1,234,567.89"},
                 {999.5, "#,0", "1,000"},
                 {3.14159, "F", "3.14"},
                 {3.9, "F0", "4"},
                 {0.256, "0.#%", "25.6%"},
                 {0, "0%", "0%"},
                 {1e15, "", "1E+15"},
                 {123456789, "", "123456789"},
                 {0.0001, "", "0.0001"},
                 {0.000015, "", "1.5E-05"},
                 {0.1 + 0.2, "", "0.30000000000000004"},
                 {12345678, "G7", "1.234568E+07"},
                 {0, "", "0"}};
    for (const auto& each : cases) EXPECT_EQ(ToText(each.value, each.format), each.expected) << each.format;

    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(1 / 3.f), "0.33333334");
    EXPECT_EQ(ToText(1 / 3.f, "G7"), "0.3333333");
    EXPECT_EQ(ToText(2.675f, "F2"), "2.68");
    EXPECT_EQ(ToText(-5, "D2"), "-05");
    EXPECT_EQ(ToText(10, "X2"), "0A");
    EXPECT_EQ(ToText(INT64_MIN, "N0"), "-9,223,372,036,854,775,808");
    EXPECT_EQ(ToText(-INFINITY, "F2"), "-Infinity");
}

TEST(Format, FillsItemsInAnyOrderAndPadsByCharacters) {
    EXPECT_EQ(Format("{1} {{{0}}} {1}", std::string("a"), Ease::OutBack), "OutBack {a} OutBack");
    EXPECT_EQ(Format("[{0,-4}][{1,6:F1}]{2}", "юг", 1.25f, true), "[юг  ][   1.3]True");
}

TEST(Format, RejectsBrokenPatterns) {
    for (const char* pattern : {"{1}", "{0", "0}", "{X}", "{}", "{-1}", "{0,a}", "{0,99999999}", "{0:Q}"}) {
        EXPECT_THROW(Format(pattern, 1), FormatError) << pattern;
    }
}

TEST(Utf8, WorksOnCodePoints) {
    EXPECT_EQ(Utf8::ToUpper("ёж é1"), "ЁЖ É1");
    EXPECT_EQ(Utf8::ToLower("ЁЖ"), "ёж");
    EXPECT_EQ(Utf8::Trim("\u00a0 да нет\u3000\n"), "да нет");
    EXPECT_EQ(Utf8::Trim(" \u3164\u2800"), "");
    EXPECT_EQ(Utf8::Length("я🧟"), 2);
    EXPECT_EQ(Utf8::Utf16Length("я🧟"), 3);
    EXPECT_EQ(Utf8::Substring("зомби", 3, 9), "би");
    EXPECT_EQ(Utf8::Decode("a\xff\xd1"), U"a\ufffd\ufffd");
    EXPECT_EQ(Utf8::CategoryOf(U'🧟'), Utf8::Category::Surrogate);
    EXPECT_EQ(Utf8::CategoryOf(U'☃'), Utf8::Category::OtherSymbol);
}
