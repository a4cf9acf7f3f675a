/*
 * Turns alignments and padding texts into numbers for the layouts.
 */
#include "engine/ui/layout/LayoutTypes.h"

#include "engine/base/Fields.h"
#include "engine/base/Strings.h"

float LeadingShare(Alignment alignment, Axis axis) {
    const int cell = static_cast<int>(alignment);
    // The alignments run row by row in threes: Right, cell 5, gives 1 across and 0.5 down.
    const int step = axis == kHorizontal ? cell % 3 : cell / 3;
    return static_cast<float>(step) / 2;
}

void ParseText(std::string_view text, Padding& out) {
    const bool isPair = Strings::Words(text).size() == 2;
    const Vec4 sides = isPair ? Vec4(ParseAs<Vec2>(text), ParseAs<Vec2>(text)) : ParseAs<Vec4>(text);
    out = {sides.x, sides.y, sides.z, sides.w};
}
