#pragma once

// The law of every amount that grows by a fixed step with each level or star. There is nothing below level 1.
inline float LinearValue(float initial, float increment, int level) {
    return level < 1 ? 0 : initial + increment * static_cast<float>(level - 1);
}
