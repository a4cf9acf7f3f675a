#pragma once

#include "engine/base/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/text/Font.h"

ENUM(TextAlign, Left, Center, Right);
ENUM(TextVerticalAlign, Top, Middle, Bottom);

// How a text is set. `fontSize` and `minFontSize` are in the units of its object; every other length is a fraction of
// the font size, so that one style serves all sizes.
struct TextStyle {
    FIELDS(font, fontSize, autoSize, minFontSize, align, verticalAlign, wrap, ellipsis, upperCase, bold, literal,
           lineSpacing, letterSpacing, wordSpacing, outline, outlineColor, shadow, shadowColor, sprites)

    bool operator==(const TextStyle&) const = default;

    const Font* font = Font::Default();
    float fontSize = 36;
    // Shrinks a text that does not fit, down to `minFontSize`, or by half while that is 0.
    bool autoSize = true;
    float minFontSize = 0;
    TextAlign align = TextAlign::Center;
    TextVerticalAlign verticalAlign = TextVerticalAlign::Middle;
    bool wrap = true;
    // Cuts off what still does not fit.
    bool ellipsis = false;
    bool upperCase = false;
    bool bold = false;
    // Shows tags as they are written, for what players type.
    bool literal = false;
    // Added to the font's own spacing.
    float lineSpacing = 0;
    float letterSpacing = 0;
    float wordSpacing = 0;
    float outline = 0;
    Color outlineColor = Color::FromRgb(0x1d1626);
    // The offset of the drop shadow; zero for none.
    Vec2 shadow{0};
    Color shadowColor = Color::FromRgb(0x1d1626);
    // What <sprite index=N> shows.
    List<const Sprite*> sprites;
};
