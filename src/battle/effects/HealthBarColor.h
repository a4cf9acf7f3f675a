#pragma once

#include "engine/base/Color.h"

// Of a hero's and a zombie's health bar.
inline Color HealthBarColor(float fraction) {
    if (fraction < 0.3f) return Colors::kRed;
    return fraction < 0.7f ? Color{1, 0.7f, 0, 1} : Colors::kGreen;
}
