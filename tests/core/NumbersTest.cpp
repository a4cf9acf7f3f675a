/*
 * Checks the big-number arithmetic, its ordering and its texts, and then the wrapped plain values.
 * A number is handled as a pair, the base number and its tier, where each tier stands for a factor
 * of 1000. Random operands go through both the real operators and a slow reference built from the
 * Plain helpers, and the pairs must be exactly equal. Fixed tables cover the edge cases that
 * random draws would rarely hit.
 */
#include <gtest/gtest.h>

#include "core/numbers/GVNumber.h"
#include "core/numbers/NumberFormatter.h"
#include "engine/base/Random.h"

namespace {

using Parts = std::pair<double, int>;

Parts PartsOf(const GVNumber& number) {
    return {number.baseNumber(), number.tier()};
}

// The arithmetic in its plain form, without the tables and short cuts.
Parts PlainNormalised(double m, int t) {
    if (m == 0) return {0, 0};
    if (m > 1 && m < 1000) return {m, t};
    // The shift is clamped at -t so that a small value stops at tier 0: {0.5, 2} shifts by -1 and
    // gives {500, 1}, while {0.0025, 0} stays as it is.
    const int s = std::max(static_cast<int>(std::floor(std::log(std::abs(m)) / std::log(1000.0))), -t);
    return {m / std::pow(1000.0, s), t + s};
}

Parts PlainSum(Parts a, Parts b) {
    // The operand of the lower tier is scaled to the higher one. The branches use powers of 1000
    // and of 0.001, which can round differently; as the results are compared exactly, they must
    // not be merged.
    if (b.second < a.second)
        return PlainNormalised(a.first + b.first * std::pow(1000.0, b.second - a.second), a.second);
    return PlainNormalised(b.first + a.first * std::pow(0.001, b.second - a.second), b.second);
}

TEST(GVNumber, ShortCutsChangeNoBit) {
    RandomGenerator random;
    const auto draw = [&] {
        // Lands on a power of 1000 or a few roundings beside it, where the floor of the logarithm
        // is most easily off by one.
        const double nearPower = std::pow(1000.0, random.Range(-1, 3)) * (1 + random.Range(-3, 4) * 1e-16);
        return GVNumber(random.Value() < 0.2f ? nearPower : random.Range(-2000.f, 2000.f),
                        random.Range(0, 3) * random.Range(0, 12));
    };
    for (int i = 0; i < 100'000; ++i) {
        const GVNumber a = draw(), b = draw();
        ASSERT_EQ(PartsOf(a + b), PlainSum(PartsOf(a), PartsOf(b)));
        ASSERT_EQ(PartsOf(a - b), PlainSum(PartsOf(a), {-b.baseNumber(), b.tier()}));
        ASSERT_EQ(PartsOf(a * b), PlainNormalised(a.baseNumber() * b.baseNumber(), a.tier() + b.tier()));
    }
}

TEST(GVNumber, NormalisesDividesAndRaises) {
    const std::pair<GVNumber, Parts> cases[] = {{1000, {1, 1}},
                                                {{0, 7}, {0, 0}},
                                                {{0.5, 2}, {500, 1}},
                                                {{5, -2}, {5, -2}},
                                                {GVNumber(1) - 2000, {-1.999, 1}},
                                                {GVNumber(5) / 2000, {0.0025, 0}},
                                                {GVNumber(5e6) / 0, {INFINITY, 0}},
                                                {GVNumber::Pow(1.5, 2), {2.25, 0}},
                                                {GVNumber::Pow(2000, 2), {4, 1}},
                                                {GVNumber::Pow(1000, 3), {1, 3}},
                                                {GVNumber::Pow(1, 50), {1, 0}}};
    for (const auto& [number, parts] : cases) {
        EXPECT_DOUBLE_EQ(number.baseNumber(), parts.first);
        EXPECT_EQ(number.tier(), parts.second);
    }
    // 1.1^10000 is about 10^413.9, beyond the range of a double; 413.9 / 3 gives tier 137. The
    // next check shows that the tier saturates instead of overflowing.
    EXPECT_EQ(GVNumber::Pow(1.1, 10000).tier(), 137);
    EXPECT_EQ((GVNumber::Max * GVNumber::Max).tier(), INT32_MAX);
}

TEST(GVNumber, OrdersBySignButCompareToDoesNot) {
    const GVNumber rising[] = {-5000, -5, 0, 5, 5000};
    EXPECT_EQ(std::ranges::adjacent_find(rising, std::greater_equal<>()), std::end(rising));
    // -5000 has tier 1 and 5 has tier 0, and CompareTo ranks the former higher, so it can't stand
    // in for the operators when signs differ.
    EXPECT_EQ(GVNumber(-5000).CompareTo(5), 1);
}

TEST(GVNumber, Texts) {
    // From tier 5 the suffix is a letter and a repeat count, with 26 tiers to each count. Tier 57
    // is 52 past the first, so the letter is A and the count 2 + 2 = 4. Rounding doesn't move to
    // the next suffix: 999.6K becomes 1000K.
    const std::pair<GVNumber, const char*> cases[] = {{0.25, "0"},         {1234, "1.23K"},
                                                      {12345, "12.3K"},    {100'000, "100.0K"},
                                                      {999'600, "1000K"},  {{1, 5}, "1.00AA"},
                                                      {{1, 30}, "1.00ZZ"}, {{1, 31}, "1.00AAA"},
                                                      {{1, 57}, "1.00A4"}, {GVNumber::Max, "999S82595526"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(number.ToString(), text);
    EXPECT_EQ(GVNumber(999).ToStringDecimal(), "999.00");
    EXPECT_EQ(GVNumber(1500).ToStringFull(), "1000");
    EXPECT_EQ(NumberFormatter::FormatLong(9999), "9999");
    EXPECT_EQ(NumberFormatter::FormatLong(12'346), "12.35K");
    EXPECT_EQ(NumberFormatter::FormatLong(2'000'000'000), "2B");
}

TEST(ProtectedValue, ReadsAsThePlainNumberUnderItsOwnKey) {
    const ProtectedLong a = 7, b = 7;
    // Equality compares the numbers read back, whereas Equals tells these two wrappers apart
    // although both hold 7.
    EXPECT_TRUE(a == b && !a.Equals(b));
    EXPECT_EQ(ProtectedLong().Get(), 0);
    EXPECT_EQ((ProtectedInt(INT32_MAX) + ProtectedInt(1)).Get(), INT32_MIN);
    // -0.0 == 0.0 holds, so the sign bit has to be tested itself.
    EXPECT_TRUE(std::signbit(ProtectedDouble(-0.0).Get()));
    EXPECT_EQ(ProtectedDouble(NAN).CompareTo(-INFINITY), -1);
}

}  // namespace
