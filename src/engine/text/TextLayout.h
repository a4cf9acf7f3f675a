#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/text/RichText.h"
#include "engine/text/TextStyle.h"

class FontFace;

// Turns a text into glyphs, and sets those in lines inside a box. A box without width or height has no limit in that
// direction. It needs no graphics card, and reuses its memory from one text to the next.
class TextLayout {
public:
    // A character of a face, an inline sprite, or white space, which has neither.
    struct Glyph {
        StyledCharacter character;
        FontFace* face = nullptr;
        unsigned index = 0;
        const Sprite* sprite = nullptr;
        // In ems.
        float advance = 0;
        // The pen on the baseline, from the lower left corner of the box.
        Vec2 position{0};
    };

    // The height of an inline sprite, in ems.
    static constexpr float kSpriteHeight = 1.1f;

    // Comes first; the other calls take the same style.
    void Shape(std::string_view text, const TextStyle& style);
    // The size of the text at its full font size, wrapped at `width`.
    Vec2 Measure(const TextStyle& style, float width);
    void Arrange(const TextStyle& style, Vec2 box);

    // These describe the last Arrange.
    std::span<const Glyph> glyphs() const { return placed; }
    float fontSize() const { return fontSize_; }
    // Around the lines, from the lower left corner of the box.
    const Rect& bounds() const { return bounds_; }
    // Whether the text spills out of the box, or a word had to be split. Text cut by an ellipsis does neither.
    bool overflows() const { return overflows_; }
    // The pen position before the glyph of this number, or after the last one.
    Vec2 PenPosition(int glyph) const;

private:
    struct Line {
        int begin = 0;
        int end = 0;
        // In ems, without the white space at its end.
        float width = 0;
        bool splitsWord = false;
        bool endsInEllipsis = false;
    };

    static Glyph MakeGlyph(const StyledCharacter& character, const TextStyle& style);
    void AddGlyph(const StyledCharacter& character, const TextStyle& style);
    bool CanBreakBefore(int glyph) const;
    Line MakeLine(int begin, int end) const;
    Line NextLine(int begin, float maxWidth) const;
    void BreakLines(const TextStyle& style, float width, float size);
    float WidestLine() const;
    float BlockHeight(const TextStyle& style) const;
    bool IsTooHigh(const TextStyle& style, float height, float size) const;
    bool FitsAt(const TextStyle& style, Vec2 box, float size);
    float ChooseFontSize(const TextStyle& style, Vec2 box);
    void CutToBox(const TextStyle& style, Vec2 box);
    void PlaceLines(const TextStyle& style, Vec2 box);

    std::vector<StyledCharacter> characters;
    List<Glyph> shaped;
    List<Line> lines;
    List<Glyph> placed;
    Vec2 endPosition{0};
    float fontSize_ = 0;
    Rect bounds_;
    bool overflows_ = false;
};
