#pragma once

#include <string>
#include <string_view>

#include "core/numbers/ProtectedValue.h"
#include "engine/base/OrderedMap.h"

// Holds gold, damage and health, which outgrow every built-in type: baseNumber * 1000^tier, with up to three digits
// before the point. Only at tier 0 may baseNumber be less than 1.
class GVNumber {
public:
    static const GVNumber Zero;
    static const GVNumber Max;

    constexpr GVNumber() = default;
    GVNumber(double number, int _tier) { Update(number, _tier); }
    template <class Plain>
        requires std::is_arithmetic_v<Plain>
    GVNumber(Plain number) : GVNumber(static_cast<double>(number), 0) {}

    double baseNumber() const { return baseNumber_; }
    int tier() const { return tier_; }
    // The mantissa rounded half to even, to 0 to 15 decimals.
    double BaseNumberDigits(int i_digits) const;
    OrderedMap<std::string, double> ToDictionary(int digits) const;

    // These overflow to infinity.
    double ToDouble_Unsafe() const;
    float ToFloat_Unsafe() const;
    // The decimal logarithm, or 1 where that is not positive.
    float LogOfPower() const;

    // Raises the mantissa only, so it is the true power for bases below 1000.
    static GVNumber Pow(GVNumber a, double b);

    friend GVNumber operator+(const GVNumber& a, const GVNumber& b) {
        return a.tier() == b.tier() ? GVNumber(a.baseNumber() + b.baseNumber(), a.tier()) : AddAcrossTiers(a, b, 1);
    }
    friend GVNumber operator-(const GVNumber& a, const GVNumber& b) {
        return a.tier() == b.tier() ? GVNumber(a.baseNumber() - b.baseNumber(), a.tier()) : AddAcrossTiers(a, b, -1);
    }
    friend GVNumber operator*(const GVNumber& a, const GVNumber& b) {
        return FromParts(a.baseNumber() * b.baseNumber(), int64_t{a.tier()} + b.tier());
    }
    // Only a float scales the mantissa directly; any other number is made a GVNumber first.
    template <std::same_as<float> Float>
    friend GVNumber operator*(const GVNumber& a, Float f) {
        return {a.baseNumber() * f, a.tier()};
    }
    friend GVNumber operator/(const GVNumber& a, const GVNumber& b);

    GVNumber& operator+=(const GVNumber& other) { return *this = *this + other; }
    GVNumber& operator-=(const GVNumber& other) { return *this = *this - other; }
    template <class Factor>
    GVNumber& operator*=(const Factor& factor) {
        return *this = *this * factor;
    }
    GVNumber& operator/=(const GVNumber& other) { return *this = *this / other; }

    friend bool operator==(const GVNumber& a, const GVNumber& b) {
        return a.tier() == b.tier() && a.baseNumber() == b.baseNumber();
    }
    friend std::partial_ordering operator<=>(const GVNumber& a, const GVNumber& b) {
        if (a.SignedTier() != b.SignedTier()) return a.SignedTier() <=> b.SignedTier();
        return a.tier() == b.tier() ? a.baseNumber() <=> b.baseNumber() : std::partial_ordering::unordered;
    }
    // By tier first, whatever the signs.
    int CompareTo(const GVNumber& other) const;

    // "K", "M", "B", "T", "AA" to "ZZ", "AAA" to "ZZZ", then "A4" and so on.
    std::string PrintTier() const;
    std::string ToString() const;
    // With two decimals below 1000.
    std::string ToStringDecimal() const;
    // Every digit of the value, with the mantissa's fraction dropped first.
    std::string ToStringFull() const;

private:
    static GVNumber FromParts(double mantissa, int64_t tier) {
        GVNumber number;
        number.Update(mantissa, tier);
        return number;
    }
    static GVNumber AddAcrossTiers(const GVNumber& a, const GVNumber& b, double sign);

    int64_t SignedTier() const { return int64_t{(baseNumber() > 0) - (baseNumber() < 0)} * tier(); }
    // Stores the value normalised.
    void Update(double mantissa, int64_t tier) {
        const bool settled = mantissa < 1000 && (mantissa > 1 || (tier == 0 && mantissa >= 0));
        if (!settled || tier != static_cast<int>(tier)) Normalise(mantissa, tier);
        baseNumber_ = mantissa;
        tier_ = static_cast<int>(tier);
    }
    static void Normalise(double& mantissa, int64_t& tier);

    ProtectedDouble baseNumber_;
    ProtectedInt tier_;
};

inline std::string ToText(const GVNumber& number) {
    return number.ToString();
}
