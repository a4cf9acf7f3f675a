#pragma once

#include <algorithm>

#include "engine/base/Math.h"

// Whole pixels, counted from the lower left corner. `right` and `top` are the first that lie outside.
struct PixelBox {
    // The pixels whose middles lie in the rectangle.
    static PixelBox Of(const Rect& rect) {
        return {Math::RoundToInt(rect.x), Math::RoundToInt(rect.y), Math::RoundToInt(rect.max().x),
                Math::RoundToInt(rect.max().y)};
    }

    int width() const { return right - left; }
    int height() const { return top - bottom; }
    bool empty() const { return right <= left || top <= bottom; }

    PixelBox Intersection(const PixelBox& other) const {
        return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
                std::min(top, other.top)};
    }

    bool Overlaps(const PixelBox& other) const { return !Intersection(other).empty(); }

    // The smallest box around both.
    PixelBox Union(const PixelBox& other) const {
        if (empty()) return other;
        return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right),
                std::max(top, other.top)};
    }

    bool operator==(const PixelBox&) const = default;

    int left = 0, bottom = 0, right = 0, top = 0;
};
