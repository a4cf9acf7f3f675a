/*
 * Brings the results of arithmetic back to one form of mantissa and tier. The operators work on
 * plain doubles and pass their result to Update in the header, which calls Normalise only when the
 * mantissa is out of range or the tier does not fit. Comparison and printing rely on that form and
 * read the two parts directly.
 */
#include "core/numbers/GVNumber.h"

#include <array>
#include <cmath>

#include "engine/base/Math.h"

namespace {

constexpr int kTabledPowers = 16;
constexpr int kLetters = 26;
constexpr int kFirstLetterTier = 5;

// The library's own results, so that looking them up changes no bit.
class Powers {
public:
    explicit Powers(double base) : base(base) {
        for (int i = -kTabledPowers; i <= kTabledPowers; ++i) table[i + kTabledPowers] = std::pow(base, i);
    }

    double operator()(int64_t exponent) const {
        return std::abs(exponent) <= kTabledPowers ? table[exponent + kTabledPowers]
                                                   : std::pow(base, static_cast<double>(exponent));
    }

private:
    double base;
    std::array<double, 2 * kTabledPowers + 1> table;
};

double ThousandTo(int64_t exponent) {
    static const Powers powers(1000);
    return powers(exponent);
}

double ThousandthTo(int64_t exponent) {
    static const Powers powers(0.001);
    return powers(exponent);
}

// The logarithm to the base 1000, rounded down. Well away from a power of 1000 it needs no logarithm.
int64_t TiersIn(double magnitude) {
    // The shortcuts stop short of each power, where rounding in the logarithm settles the tier, so
    // they agree with the formula: 2500 gives 1 and 0.5 gives -1.
    if (magnitude > 1000.001 && magnitude < 999'999) return 1;
    if (magnitude >= 1 && magnitude < 999.999) return 0;
    if (magnitude > 0.001001 && magnitude < 0.999999) return -1;
    return Math::FloorToInt(std::log(magnitude) / std::log(1000.0));
}

}  // namespace

constinit const GVNumber GVNumber::Zero;
const GVNumber GVNumber::Max(999, INT32_MAX);

void GVNumber::Normalise(double& mantissa, int64_t& tier) {
    if (mantissa == 0 || std::isinf(mantissa)) {
        tier = 0;
    } else if (!std::isnan(mantissa)) {
        // The shift never takes the tier below 0: 0.5 at tier 2 shifts by -1 to 500 at tier 1, but
        // 0.5 at tier 0 stays as it is.
        const int64_t shift = std::max(TiersIn(std::abs(mantissa)), -tier);
        tier += shift;
        mantissa /= ThousandTo(shift);
    }
    tier = std::min<int64_t>(tier, INT32_MAX);
}

GVNumber GVNumber::AddAcrossTiers(const GVNumber& a, const GVNumber& b, double sign) {
    const int64_t gap = int64_t{b.tier()} - a.tier();
    // The two factors differ in their last bits, and stored values depend on which is used where.
    if (gap < 0) return {a.baseNumber() + sign * (b.baseNumber() * ThousandTo(gap)), a.tier()};
    return {a.baseNumber() * ThousandthTo(gap) + sign * b.baseNumber(), b.tier()};
}

GVNumber operator/(const GVNumber& a, const GVNumber& b) {
    const double quotient = a.baseNumber() / b.baseNumber();
    const int64_t gap = int64_t{a.tier()} - b.tier();
    // A negative tier must not reach Update, which takes a mantissa between 1 and 1000 as settled
    // whatever the tier. 6 at tier 0 by 2 at tier 1 is therefore scaled here, to 3 / 1000 = 0.003.
    return gap >= 0 ? GVNumber::FromParts(quotient, gap) : GVNumber(quotient / ThousandTo(-gap), 0);
}

GVNumber GVNumber::Pow(GVNumber a, double b) {
    const double mantissa = a.baseNumber();
    if (a == 1) return a;
    if (mantissa < 1 || !std::isfinite(mantissa) || !std::isfinite(b)) return std::pow(mantissa, b);

    // A mantissa of 1 has the logarithm 0, which could not serve as a divisor below, so 1000 is
    // raised instead: 1K squared is 1K * 1000 = 1M.
    const double base = mantissa == 1 ? 1000 : mantissa;
    const double largestExponent = std::log(std::numeric_limits<double>::max()) / std::log(base) - 1;
    // The number itself is one factor, which leaves b - 1. Multiplying in pieces keeps std::pow
    // finite: 10 to the 400 is 10 * 10^307.25 * 10^91.75, stored as 10 at tier 133.
    double exponent = b - 1;
    for (; largestExponent < exponent; exponent -= largestExponent) a *= GVNumber(std::pow(base, largestExponent));
    return a * GVNumber(std::pow(base, exponent));
}

double GVNumber::BaseNumberDigits(int i_digits) const {
    if (i_digits < 0 || i_digits > 15) throw GameError("a number is rounded to between 0 and 15 decimals");
    const double factor = std::pow(10.0, i_digits);
    return Math::Round(baseNumber() * factor) / factor;
}

OrderedMap<std::string, double> GVNumber::ToDictionary(int digits) const {
    return {{"baseNumber", BaseNumberDigits(digits)}, {"tier", tier()}};
}

double GVNumber::ToDouble_Unsafe() const {
    return baseNumber() * ThousandTo(tier());
}

float GVNumber::ToFloat_Unsafe() const {
    const auto mantissa = static_cast<float>(baseNumber());
    return tier() == 0 ? mantissa : std::pow(1000.f, static_cast<float>(tier())) * mantissa;
}

float GVNumber::LogOfPower() const {
    const auto logarithm = static_cast<float>(std::log10(baseNumber()) + 3.0 * tier());
    return logarithm <= 0 ? 1 : logarithm;
}

int GVNumber::CompareTo(const GVNumber& other) const {
    return tier() != other.tier() ? tier_.CompareTo(other.tier()) : baseNumber_.CompareTo(other.baseNumber());
}

std::string GVNumber::PrintTier() const {
    if (tier() <= 0) return "";
    if (tier() < kFirstLetterTier) return {"KMBT"[tier() - 1]};
    // Tier 5 is position 0 and prints AA, tier 31 is position 26 and prints AAA, and tier 57 is
    // position 52, whose four letters shorten to A4.
    const int position = tier() - kFirstLetterTier;
    const auto letter = static_cast<char>('A' + position % kLetters);
    const int repeats = position / kLetters + 2;
    return repeats <= 3 ? std::string(repeats, letter) : letter + std::to_string(repeats);
}

std::string GVNumber::ToString() const {
    const double mantissa = baseNumber();
    return ToText(mantissa, tier() == 0 || mantissa > 100 ? "F0" : mantissa > 10 ? "F1" : "F2") + PrintTier();
}

std::string GVNumber::ToStringDecimal() const {
    return tier() == 0 && baseNumber() < 1000 ? ToText(baseNumber(), "N2") : ToString();
}

std::string GVNumber::ToStringFull() const {
    const int64_t whole = Math::TruncateToLong(baseNumber());
    // 1.75 at tier 2 prints as 1000000. A whole part of 0 takes no zeros, so it stays a single 0.
    return std::to_string(whole) + std::string(whole == 0 ? 0 : size_t{3} * std::max(tier(), 0), '0');
}
