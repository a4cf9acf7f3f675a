#pragma once

#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/Math.h"

// Indexes a Vec2.
enum Axis { kHorizontal = 0, kVertical = 1 };
inline constexpr Axis kBothAxes[] = {kHorizontal, kVertical};

ENUM(Axes, None, Horizontal, Vertical, Both);
inline bool Includes(Axes axes, Axis axis) {
    return axes == Axes::Both || axes == (axis == kHorizontal ? Axes::Horizontal : Axes::Vertical);
}

ENUM(Alignment, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);
// The share of the spare room that goes before the children: to their left, or above them.
float LeadingShare(Alignment alignment, Axis axis);

// Room kept free inside the edges of a rectangle.
struct Padding {
    float left = 0, bottom = 0, right = 0, top = 0;

    float Leading(Axis axis) const { return axis == kHorizontal ? left : top; }
    float Total(Axis axis) const { return axis == kHorizontal ? left + right : top + bottom; }
};

// "all", "horizontal vertical" or "left bottom right top".
void ParseText(std::string_view text, Padding& out);
