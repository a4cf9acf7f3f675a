#pragma once

#include <array>
#include <cstdint>

#include "engine/base/List.h"
#include "engine/base/Math.h"

// A small, fast generator (xoshiro128**). Copying it copies its whole state. Not for secrets.
class RandomGenerator {
public:
    explicit RandomGenerator(uint64_t seed = 1);

    uint32_t NextBits();
    // From 0 to 1, both included.
    float Value();
    // The upper bound is left out; an empty range gives `min`.
    int Range(int min, int max);
    // Both bounds are included.
    float Range(float min, float max) { return min + (max - min) * Value(); }
    Vec2 InsideUnitCircle();
    Vec3 InsideUnitSphere();

    bool operator==(const RandomGenerator&) const = default;

private:
    std::array<uint32_t, 4> words;
};

// The one generator that all game rules draw from. What only decorates should keep a generator of its own.
namespace Random {

using State = RandomGenerator;

// Read it or assign to it to save and restore the state.
State& state();
inline void Seed(uint64_t seed) {
    state() = State(seed);
}

inline float Value() {
    return state().Value();
}
inline int Range(int min, int max) {
    return state().Range(min, max);
}
inline float Range(float min, float max) {
    return state().Range(min, max);
}
inline Vec2 InsideUnitCircle() {
    return state().InsideUnitCircle();
}
inline Vec3 InsideUnitSphere() {
    return state().InsideUnitSphere();
}

// Throws for an empty list.
template <class T>
const T& Pick(const List<T>& items) {
    return items[Range(0, items.count())];
}

}  // namespace Random
