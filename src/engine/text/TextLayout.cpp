/*
 * Shapes a text into glyphs, breaks them into lines and places these in a box. Shape fills
 * `shaped` with advances in ems, so one shaping serves whatever font size is tried, and the box is
 * converted to ems instead. Measure and FitsAt both overwrite `lines`, so Arrange breaks the lines
 * afresh at the chosen size before CutToBox and PlaceLines use them. A Measure leaves the results
 * of the last Arrange intact.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/FontFace.h"
#include "engine/text/Utf8.h"

namespace {

constexpr char32_t kEllipsis = U'…';
constexpr char32_t kNoBreakSpace = 0xa0;
// In ems.
constexpr float kTabStop = 2;
constexpr float kSpriteGap = 0.08f;
// The blank above the first line and below the last, which may lie outside the box.
constexpr float kOuterLeading = 0.15f;
// Lets a box that was sized from a measurement hold that text in spite of rounding.
constexpr float kFitTolerance = 1.0001f;
constexpr float kDefaultSmallestShare = 0.5f;
// Auto-size picks among few sizes, so that neighbouring labels agree and glyph pictures are shared.
constexpr int kAutoSizeSteps = 16;

// Control characters, joiners, direction marks and variation selectors.
bool TakesNoRoom(char32_t codePoint) {
    // Both are control characters by category, but NextLine ends a line at the one and PenAfter
    // jumps at the other.
    if (codePoint == '\n' || codePoint == '\t') return false;
    return Utf8::CategoryOf(codePoint) == Utf8::Category::Control || (codePoint >= 0xfe00 && codePoint <= 0xfe0f);
}

// Chinese and Japanese have no spaces, and break between any two characters.
bool IsIdeographic(char32_t codePoint) {
    return codePoint >= 0x3040 && codePoint <= 0x9fff;
}

bool IsBlank(const TextLayout::Glyph& glyph) {
    return !glyph.face && !glyph.sprite;
}

float PenAfter(const TextLayout::Glyph& glyph, float pen) {
    // A tab goes to the next multiple of the stop: from 2.5 to 4, and from exactly 2 also to 4.
    return glyph.character.codePoint == '\t' ? (std::floor(pen / kTabStop) + 1) * kTabStop : pen + glyph.advance;
}

float LimitInEms(float length, float size) {
    return length > 0 ? length / size * kFitTolerance : std::numeric_limits<float>::infinity();
}

// 0 for the first choice of either alignment, 0.5 for the middle and 1 for the last.
template <class Alignment>
float ShareOf(Alignment alignment) {
    return static_cast<float>(alignment) / 2;
}

}  // namespace

void TextLayout::Shape(std::string_view text, const TextStyle& style) {
    RichText::Parse(Utf8::Compose(text), style.literal, characters);
    shaped.clear();
    for (StyledCharacter character : characters) {
        character.bold |= style.bold;
        std::string_view substitute = style.literal ? "" : Font::SubstituteFor(character.codePoint);
        // Runs once for a character without a substitute, and otherwise once per character of the
        // substitute, which TakeFirst shortens.
        do {
            if (!substitute.empty()) character.codePoint = Utf8::TakeFirst(substitute);
            if (style.upperCase) character.codePoint = Utf8::ToUpper(character.codePoint);
            if (!TakesNoRoom(character.codePoint)) AddGlyph(character, style);
        } while (!substitute.empty());
    }
}

TextLayout::Glyph TextLayout::MakeGlyph(const StyledCharacter& character, const TextStyle& style) {
    Glyph glyph{character};
    if (character.spriteIndex != StyledCharacter::kNoSprite) {
        glyph.sprite = style.sprites.HasIndex(character.spriteIndex) ? style.sprites[character.spriteIndex] : nullptr;
        // A sprite of 64 by 32 gets 1.1 * 2 + 0.08 = 2.28 ems.
        if (glyph.sprite) glyph.advance = kSpriteHeight * glyph.sprite->size().x / glyph.sprite->size().y + kSpriteGap;
        return glyph;
    }
    // An outline fattens each letter, and would close the gaps between them.
    glyph.advance = style.font->letterSpacing() + style.letterSpacing + style.outline / 4;
    if (Utf8::IsWhiteSpace(character.codePoint)) {
        glyph.advance += style.font->FaceFor(' ').GlyphFor(' ').advance + style.wordSpacing;
        return glyph;
    }
    glyph.face = &style.font->FaceFor(character.codePoint);
    const FontFace::Glyph measures = glyph.face->GlyphFor(character.codePoint);
    glyph.index = measures.index;
    glyph.advance += measures.advance + (character.bold ? FontFace::kBoldGrowth : 0);
    return glyph;
}

void TextLayout::AddGlyph(const StyledCharacter& character, const TextStyle& style) {
    const Glyph glyph = MakeGlyph(character, style);
    // Glyph indices belong to a face, so kerning needs two glyphs of the same one. It goes into
    // the advance of the previous glyph, which is already in the list. White space has no face and
    // so parts the pair.
    if (glyph.face && !shaped.empty() && shaped.back().face == glyph.face) {
        shaped.back().advance += glyph.face->Kerning(shaped.back().index, glyph.index);
    }
    shaped.push_back(glyph);
}

// `glyph` must be at least 1. A hyphen allows a break after it inside a word, as in "well-known",
// but not where it starts one, so "-5" stays whole.
bool TextLayout::CanBreakBefore(int glyph) const {
    const char32_t previous = shaped[glyph - 1].character.codePoint;
    const char32_t next = shaped[glyph].character.codePoint;
    if (IsBlank(shaped[glyph - 1])) return previous != kNoBreakSpace;
    if (previous == '-') return glyph > 1 && !IsBlank(shaped[glyph - 2]);
    return IsIdeographic(next);
}

TextLayout::Line TextLayout::MakeLine(int begin, int end) const {
    Line line{begin, end};
    float pen = 0;
    for (int at = begin; at < end; ++at) {
        pen = PenAfter(shaped[at], pen);
        if (!IsBlank(shaped[at])) line.width = pen;
    }
    return line;
}

// A line takes in at least one glyph, however narrow the box, or BreakLines would not end. White
// space may hang over the edge. With letters and spaces 1 em wide and room for 5, "abc def"
// overflows at "e" and goes back to the break before "d", while "abcdef" has no break and is split
// before "f".
TextLayout::Line TextLayout::NextLine(int begin, float maxWidth) const {
    float pen = 0;
    int lastBreak = begin;
    for (int at = begin; at < shaped.count(); ++at) {
        if (shaped[at].character.codePoint == '\n') return MakeLine(begin, at + 1);
        pen = PenAfter(shaped[at], pen);
        if (at == begin || IsBlank(shaped[at])) continue;
        if (CanBreakBefore(at)) lastBreak = at;
        if (pen <= maxWidth) continue;
        Line line = MakeLine(begin, lastBreak > begin ? lastBreak : at);
        line.splitsWord = lastBreak == begin;
        return line;
    }
    return MakeLine(begin, shaped.count());
}

void TextLayout::BreakLines(const TextStyle& style, float width, float size) {
    const float maxWidth = LimitInEms(style.wrap ? width : 0, size);
    lines.clear();
    // Makes one line even of an empty text, since WidestLine needs one.
    do {
        lines.push_back(NextLine(lines.empty() ? 0 : lines.back().end, maxWidth));
    } while (lines.back().end < shaped.count());
}

float TextLayout::WidestLine() const {
    return std::ranges::max(lines, {}, &Line::width).width;
}

float TextLayout::BlockHeight(const TextStyle& style) const {
    // Spacing lies only between lines: three lines of 1.2 with 0.1 between them take 3 * 1.3 - 0.1
    // = 3.8 ems.
    return lines.count() * (style.font->lineHeight() + style.lineSpacing) - style.lineSpacing;
}

Vec2 TextLayout::Measure(const TextStyle& style, float width) {
    if (shaped.empty()) return Vec2(0);
    BreakLines(style, width, style.fontSize);
    return Vec2(WidestLine(), BlockHeight(style)) * style.fontSize;
}

bool TextLayout::IsTooHigh(const TextStyle& style, float height, float size) const {
    return BlockHeight(style) - kOuterLeading > LimitInEms(height, size);
}

// Leaves `lines` broken at `size`. A split word counts as not fitting, so auto-size goes on
// shrinking until words are whole or the sizes run out.
bool TextLayout::FitsAt(const TextStyle& style, Vec2 box, float size) {
    BreakLines(style, box.x, size);
    return WidestLine() <= LimitInEms(box.x, size) && !IsTooHigh(style, box.y, size) &&
           std::ranges::none_of(lines, &Line::splitsWord);
}

float TextLayout::ChooseFontSize(const TextStyle& style, Vec2 box) {
    if (!style.autoSize || FitsAt(style, box, style.fontSize)) return style.fontSize;
    const float smallest =
        style.minFontSize > 0 ? std::min(style.minFontSize, style.fontSize) : style.fontSize * kDefaultSmallestShare;
    float fitting = smallest;
    float step = style.fontSize - smallest;
    // Halves the range four times. Between 16 and 32, a text that fits up to 21.5 tries 24, 20, 22
    // and 21, and gets 21. The smallest size itself is not tried, so Arrange must check the
    // result.
    for (int parts = 1; parts < kAutoSizeSteps; parts *= 2) {
        step /= 2;
        if (FitsAt(style, box, fitting + step)) fitting += step;
    }
    return fitting;
}

void TextLayout::Arrange(const TextStyle& style, Vec2 box) {
    fontSize_ = ChooseFontSize(style, box);
    // FitsAt stands first because it has to break the lines even for an empty text.
    const bool fits = FitsAt(style, box, fontSize_) || shaped.empty();
    if (!fits && style.ellipsis) CutToBox(style, box);
    overflows_ = !fits && !style.ellipsis;
    PlaceLines(style, box);
}

void TextLayout::CutToBox(const TextStyle& style, Vec2 box) {
    while (lines.count() > 1 && IsTooHigh(style, box.y, fontSize_)) {
        lines.pop_back();
        // The new last line is marked so that it gets an ellipsis even where it is narrow enough.
        lines.back().endsInEllipsis = true;
    }
    const float maxWidth = LimitInEms(box.x, fontSize_);
    const float ellipsisWidth = MakeGlyph({kEllipsis}, style).advance;
    for (Line& line : lines) {
        if (!line.endsInEllipsis && line.width <= maxWidth) continue;
        int end = line.begin;
        float pen = 0;
        for (int at = line.begin; at < line.end; ++at) {
            pen = PenAfter(shaped[at], pen);
            // Ends after a visible glyph, so that no gap shows before the ellipsis. Six letters of
            // 1 em in a room of 5 keep four beside an ellipsis of 1 em. Where no letter fits
            // beside it, the ellipsis stands alone.
            if (pen + ellipsisWidth <= maxWidth && !IsBlank(shaped[at])) end = at + 1;
        }
        line = MakeLine(line.begin, end);
        line.width += ellipsisWidth;
        line.endsInEllipsis = true;
    }
}

void TextLayout::PlaceLines(const TextStyle& style, Vec2 box) {
    const Vec2 size = Vec2(WidestLine(), BlockHeight(style)) * fontSize_;
    // y grows upwards, so the vertical share is reversed: a text 40 high in a box of 100 has its
    // lower edge at 60 for Top, 30 for Middle and 0 for Bottom.
    const Vec2 corner = (box - size) * Vec2(ShareOf(style.align), 1 - ShareOf(style.verticalAlign));
    bounds_ = {corner.x, corner.y, size.x, size.y};

    // Capitals are centred in their line, which is what looks centred on a button.
    float baseline = bounds_.max().y - (style.font->lineHeight() + style.font->capHeight()) / 2 * fontSize_;
    placed.clear();
    for (const Line& line : lines) {
        const float left = (box.x - line.width * fontSize_) * ShareOf(style.align);
        float pen = 0;
        const auto place = [&](Glyph glyph) {
            glyph.position = {left + pen * fontSize_, baseline};
            pen = PenAfter(glyph, pen);
            placed.push_back(glyph);
        };
        for (int at = line.begin; at < line.end; ++at) place(shaped[at]);
        if (line.endsInEllipsis) place(MakeGlyph({kEllipsis}, style));
        // Overwritten line by line, so the end of the last line remains. An empty text has one
        // line too, which gives PenPosition its answer.
        endPosition = {left + pen * fontSize_, baseline};
        baseline -= (style.font->lineHeight() + style.lineSpacing) * fontSize_;
    }
}

Vec2 TextLayout::PenPosition(int glyph) const {
    return placed.HasIndex(glyph) ? placed[glyph].position : endPosition;
}
