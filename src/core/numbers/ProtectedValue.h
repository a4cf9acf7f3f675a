#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>

#include "engine/base/Errors.h"
#include "engine/text/Format.h"

// A number that lies in memory only masked by a key of its own, out of sight of memory scanners. It converts to and
// from the plain number, which is how it is compared and calculated with, and how it is saved.
template <class Plain>
class ProtectedValue {
    using Bits = std::conditional_t<sizeof(Plain) == sizeof(uint32_t), uint32_t, uint64_t>;

public:
    constexpr ProtectedValue() = default;
    ProtectedValue(Plain value) { Recreate(value); }

    Plain Get() const { return std::bit_cast<Plain>(_value ^ key); }
    operator Plain() const { return Get(); }
    // Keeps the key.
    void Set(Plain i_value) {
        if (key == 0) key = DrawKey();
        _value = std::bit_cast<Bits>(i_value) ^ key;
    }
    // Draws a fresh key.
    void Recreate(Plain i_value) {
        key = DrawKey();
        _value = std::bit_cast<Bits>(i_value) ^ key;
    }

    Plain Encode(Plain value) const
        requires std::integral<Plain>
    {
        return static_cast<Plain>(static_cast<Bits>(value) ^ key);
    }
    Plain Decode(Plain value) const
        requires std::integral<Plain>
    {
        return Encode(value);
    }

    // Integers wrap around.
    ProtectedValue& operator+=(Plain other) { return *this = static_cast<Plain>(Wrapping(Get()) + Wrapping(other)); }
    ProtectedValue& operator-=(Plain other) { return *this = static_cast<Plain>(Wrapping(Get()) - Wrapping(other)); }
    template <std::same_as<ProtectedValue> Same>
    friend ProtectedValue operator+(ProtectedValue a, Same b) {
        return a += b;
    }
    template <std::same_as<ProtectedValue> Same>
    friend ProtectedValue operator-(ProtectedValue a, Same b) {
        return a -= b;
    }

    // Not-a-number ranks below every number.
    int CompareTo(Plain value) const {
        const Plain own = Get();
        if (own != own || value != value) return (value != value) - (own != own);
        return (own > value) - (own < value);
    }
    // Whether it is the very same masking, not merely the same number.
    bool Equals(const ProtectedValue& other) const { return _value == other._value && key == other.key; }
    bool Equals(Plain) const {
        Errors::Report("ProtectedValue",
                       "Trying to compare ProtectedValue with a basic type value via Equals. This will fail even if "
                       "the values are identical.");
        return false;
    }
    int GetHashCode() const { return static_cast<int>(Fold(_value) * -1521134295u + Fold(key) - 1843318269u); }
    std::string ToString(std::string_view format = "") const { return ToText(Get(), format); }

private:
    static auto Wrapping(Plain value) {
        return static_cast<std::conditional_t<std::integral<Plain>, Bits, Plain>>(value);
    }
    static uint32_t Fold(uint64_t bits) { return static_cast<uint32_t>(bits ^ bits >> 32); }

    // Every sum of big numbers draws two keys, so this is one step of a linear generator. Adding its own address, which
    // the system places at random, gives each run other keys. Each thread has its own.
    static Bits DrawKey() {
        static constinit thread_local uint64_t rng = 0;
        rng = rng * 6364136223846793005u + (reinterpret_cast<uintptr_t>(&rng) | 1);
        return static_cast<Bits>(std::rotl(rng, 32) & 0x7fffffff7fffffff) | 1;
    }

    Bits _value = 0;
    Bits key = 0;
};

using ProtectedInt = ProtectedValue<int>;
using ProtectedLong = ProtectedValue<int64_t>;
using ProtectedDouble = ProtectedValue<double>;

template <class Plain>
std::string ToText(const ProtectedValue<Plain>& value, std::string_view format = "") {
    return value.ToString(format);
}
