/*
 * Implements the generator and the shared instance behind the Random functions. The constructor
 * fills four words of state from the seed, and all other draws are built on NextBits, which
 * advances that state by one step. Equal seeds followed by the same calls in the same order
 * therefore give equal results.
 */
#include "engine/base/Random.h"

#include <bit>

RandomGenerator::RandomGenerator(uint64_t seed) {
    // SplitMix64 spreads even a small seed over the whole state.
    for (uint32_t& word : words) {
        // The seed advances before it is mixed, so each word gets a different value, and a seed of
        // 0 works too.
        uint64_t mixed = seed += 0x9e3779b97f4a7c15;
        mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
        word = static_cast<uint32_t>(mixed ^ mixed >> 31);
    }
}

uint32_t RandomGenerator::NextBits() {
    const uint32_t result = std::rotl(words[1] * 5, 7) * 9;
    const uint32_t shifted = words[1] << 9;
    words[2] ^= words[0];
    words[3] ^= words[1];
    words[1] ^= words[2];
    words[0] ^= words[3];
    words[2] ^= shifted;
    words[3] = std::rotl(words[3], 11);
    return result;
}

float RandomGenerator::Value() {
    constexpr float kLargest24Bits = 0xffffff;
    // A float holds 24-bit whole numbers exactly, so the largest draw divides to exactly 1.
    return static_cast<float>(NextBits() >> 8) / kLargest24Bits;
}

int RandomGenerator::Range(int min, int max) {
    // Returns without a draw, so an empty range leaves the state as it was.
    if (max <= min) return min;
    // The difference is taken in 64 bits, since it can exceed an int when `min` is negative.
    const auto span = static_cast<uint64_t>(int64_t{max} - min);
    // Scales the 32 random bits to the span: for Range(0, 10), bits of 0x80000000 give 10 / 2 = 5.
    return static_cast<int>(min + static_cast<int64_t>(NextBits() * span >> 32));
}

// Draws from the enclosing square until a point falls inside the circle, which spreads points
// evenly but uses a varying number of draws.
Vec2 RandomGenerator::InsideUnitCircle() {
    while (true) {
        const Vec2 point{Range(-1.f, 1.f), Range(-1.f, 1.f)};
        if (glm::dot(point, point) <= 1) return point;
    }
}

Vec3 RandomGenerator::InsideUnitSphere() {
    while (true) {
        const Vec3 point{Range(-1.f, 1.f), Range(-1.f, 1.f), Range(-1.f, 1.f)};
        if (glm::dot(point, point) <= 1) return point;
    }
}

Random::State& Random::state() {
    static State shared;
    return shared;
}
