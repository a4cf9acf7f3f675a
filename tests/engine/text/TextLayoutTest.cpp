#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include "engine/text/FontFace.h"
#include "engine/text/Utf8.h"

namespace {

TextLayout LayOut(std::string_view text, const TextStyle& style, Vec2 box = Vec2(0)) {
    TextLayout layout;
    layout.Shape(text, style);
    layout.Arrange(style, box);
    return layout;
}

float WidthOf(std::string_view text) {
    return LayOut(text, {}).bounds().width;
}

// The visible characters, with '|' between lines.
std::string LinesOf(const TextLayout& layout) {
    std::string lines;
    float baseline = layout.PenPosition(0).y;
    for (const TextLayout::Glyph& glyph : layout.glyphs()) {
        if (std::exchange(baseline, glyph.position.y) != glyph.position.y) lines += '|';
        if (glyph.face) Utf8::Append(lines, glyph.character.codePoint);
    }
    return lines;
}

}  // namespace

TEST(RichText, KnowsItsTagsAndLeavesOtherBracketsAlone) {
    EXPECT_EQ(RichText::StripTags("</b></color>a<B>b<br><sprite index=0>c"), "ab\nc");
    EXPECT_EQ(RichText::StripTags("1 < 2 <<b>x> <color=mauve> <b"), "1 < 2 <x> <color=mauve> <b");

    std::vector<StyledCharacter> text;
    RichText::Parse("a<color=yellow>b<color=#00ff0080><b>c</color>d", false, text);
    ASSERT_EQ(text.size(), 4u);
    EXPECT_FALSE(text[0].color);
    EXPECT_EQ(text[2].color, Color::TryParse("#00ff0080"));
    EXPECT_EQ(text[3].color, Font::TagColor("yellow"));
    EXPECT_TRUE(text[3].bold && !text[1].bold);
    EXPECT_EQ(LinesOf(LayOut("<b>a", {.literal = true})), "<b>a");
}

TEST(TextLayout, BreaksLinesWhereAReaderExpects) {
    const struct {
        const char* text;
        const char* fitting;
        const char* lines;
        bool overflows;
    } cases[] = {{"one two three", "one two", "onetwo|three", false},
                 {"a\n\nb", "aaaa", "a||b", false},
                 {"half-dead", "half-de", "half-|dead", false},
                 {"a b\u00a0c", "a b", "a|bc", false},
                 {"僵尸来了", "僵尸", "僵尸|来了", false},
                 {"aaaaa", "aaa", "aaa|aa", true}};
    for (const auto& each : cases) {
        const TextLayout layout = LayOut(each.text, {.autoSize = false}, {WidthOf(each.fitting), 0});
        EXPECT_EQ(LinesOf(layout), each.lines);
        EXPECT_EQ(layout.overflows(), each.overflows) << each.text;
    }
}

TEST(TextLayout, ShrinksToFitAndThenCutsOrOverflows) {
    const Vec2 box{WidthOf("Indianapolis") * 0.8f, 40};
    const TextLayout shrunk = LayOut("Indianapolis", {}, box);
    EXPECT_NEAR(shrunk.fontSize(), 36 * 0.8f, 1.2f);
    EXPECT_FALSE(shrunk.overflows());
    EXPECT_TRUE(LayOut("Indianapolis", {.minFontSize = 32}, box).overflows());

    const TextLayout cut = LayOut("Indianapolis", {.autoSize = false, .ellipsis = true}, box);
    EXPECT_TRUE(LinesOf(cut).starts_with("India") && LinesOf(cut).ends_with("…")) << LinesOf(cut);
    EXPECT_LE(cut.bounds().width, box.x);
}

TEST(TextLayout, AlignsInsideItsBox) {
    const Vec2 box{400, 200};
    const TextStyle topLeft{.align = TextAlign::Left, .verticalAlign = TextVerticalAlign::Top};
    EXPECT_EQ(LayOut("Hi", topLeft, box).PenPosition(0).x, 0);
    EXPECT_FLOAT_EQ(LayOut("Hi", topLeft, box).bounds().max().y, 200);
    EXPECT_FLOAT_EQ(LayOut("Hi", {.align = TextAlign::Right}, box).PenPosition(2).x, 400);
    EXPECT_FLOAT_EQ(LayOut("Hi", {}, box).PenPosition(0).y + Font::Default()->capHeight() * 36 / 2, 100);
}

TEST(Font, EveryFontCanShowTheCharactersOfTheGame) {
    for (const char* name : {"Game_Font", "Plain_Font", "TITLE_FONT", "Russian_Game_Font", "RUSSIAN_TITLE_FONT"}) {
        const TextLayout layout = LayOut("Zé•…×—ёЖ№僵🧟¶₽ệשԱ", {.font = Font::Get(name)});
        for (const TextLayout::Glyph& glyph : layout.glyphs()) EXPECT_NE(glyph.index, 0u) << name;
    }
    EXPECT_THROW(Font::Get("Comic"), GameError);
}

TEST(TextLayout, AnAccentJoinsItsLetterAndAMissingCharacterShowsABox) {
    const TextLayout accented = LayOut("Vie\u0323\u0302t \u0438\u0306", {});
    EXPECT_EQ(LinesOf(accented), "Việtй");
    const TextLayout::Glyph missing = LayOut("\u0e01", {}).glyphs()[0];
    ASSERT_EQ(missing.index, 0u) << "an installed font has Thai, so this needs another letter";
    EXPECT_TRUE(missing.face->PictureOf({missing.index, 36 * FontFace::kSubpixels}).sprite);
}
