/*
 * Checks that components take their colours from the current theme, and that a colour-grading
 * strip is read into a flat table in the right order.
 */
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "support/EngineTest.h"
#include "ui/theme/ColorCorrect.h"
#include "ui/theme/ThemeManager.h"

using ThemeTest = EngineTest;

TEST_F(ThemeTest, ComponentsTakeTheNamedColourOrKeepTheirOwn) {
    const Ref<GameObject> object = Build(R"(<Rect>
        <Image/><AutoColorImage category="baseColors" color="buttonClaim"/>
        <Rect><Label color="#000000"/><AutoColorText category="textColors"/></Rect>
    </Rect>)");
    // This is a reference into the theme itself, so assigning to it edits the theme; ColorChanged
    // then passes the edit on to the components.
    Color& claim = ThemeManager::Instance().currentTheme.baseColors.buttonClaim;
    EXPECT_EQ(object->GetComponent<Image>()->color(), claim);
    claim = Colors::kClear;
    ThemeManager::Instance().ColorChanged();
    EXPECT_EQ(object->GetComponent<Image>()->color(), Colors::kClear);
    EXPECT_EQ(object->GetComponentInChildren<Label>()->color(), Colors::kBlack);
    EXPECT_THROW(ThemeManager::GetColor("textColors", "buttonClaim"), GameError);
}

TEST_F(ThemeTest, StripIsReadSliceBySliceWithGreenDownward) {
    Bitmap strip(256, 16, Colors::kBlack);
    strip.Set(16 * 3 + 1, 2, Colors::kWhite);
    // Column 49 is slice 3, red 1, and row 2 is green 2, so the index is 1 + 32 + 768 = 801.
    EXPECT_EQ(ColorCorrect::ReadStrip(strip).IndexOf(Colors::kWhite), 1 + 16 * 2 + 256 * 3);
    EXPECT_THROW(ColorCorrect::ReadStrip(Bitmap(16, 16)), GameError);

    const List<Color> moonlight = ColorCorrect::ReadStrip(Sprite::Get("grade_moonlight")->Rasterise());
    EXPECT_LT(moonlight.front().g, 0.2f);
    EXPECT_GT(moonlight.back().g, 0.6f);
}
