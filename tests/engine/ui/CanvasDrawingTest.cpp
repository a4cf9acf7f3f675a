#include "engine/ui/CanvasContents.h"
#include "engine/ui/Image.h"
#include "support/CanvasTest.h"

namespace {

class CanvasDrawingTest : public CanvasTest {
protected:
    // "RRGGBB" at each point, given in canvas units.
    static List<std::string> ColorsAt(const List<Vec2>& points) {
        Screen::SetSize(108, 192);
        const Bitmap picture = Screen::Capture();
        List<std::string> colors;
        for (const Vec2& point : points) {
            colors.push_back(picture.Get(Math::FloorToInt(point.x / 10), 191 - Math::FloorToInt(point.y / 10)).ToHex());
        }
        return colors;
    }
};

TEST_F(CanvasDrawingTest, TheReferenceSizeFitsEveryWindow) {
    Show(R"(<Rect name="Corner" anchor="top-right" size="100"/>)");
    const std::pair<Vec2, Vec2> windowsAndCanvases[] = {{{540, 1260}, {1080, 2520}}, {{720, 960}, {1440, 1920}}};
    for (const auto& [window, units] : windowsAndCanvases) {
        Screen::SetSize(static_cast<int>(window.x), static_cast<int>(window.y));
        Engine::Step();
        EXPECT_EQ(canvas->rectTransform().size(), units);
        EXPECT_EQ(BoundsOf("Corner"), Rect::FromCorners(window - 50.f, window));
    }
}

TEST_F(CanvasDrawingTest, MasksClipAndNestedCanvasesRiseAboveThem) {
    Show(R"(<Rect><Image color="#000"/></Rect>
            <Rect anchor="bottom-left" size="200"><Mask/>
              <Rect anchor="bottom-left" size="400"><Image color="#f00"/></Rect>
              <Rect anchor="bottom-left" pos="500 0" size="100"><Canvas sortOrder="1"/><Image color="#0f0"/></Rect>
            </Rect>
            <Rect anchor="bottom-left" pos="500 0" size="200"><Image color="#00f"/></Rect>)");
    EXPECT_THAT(ColorsAt({{100, 100}, {300, 300}, {550, 50}, {650, 150}}),
                testing::ElementsAre("FF0000", "000000", "00FF00", "0000FF"));
}

TEST_F(CanvasDrawingTest, FillsStartFromTheirOrigin) {
    struct Case {
        ImageFill fill;
        float amount;
        bool clockwise;
        // The upper left, upper right, lower right and lower left quarters.
        std::string_view shown;
    };
    const Case cases[] = {{ImageFill::Left, 0.5f, true, "#..#"},         {ImageFill::Top, 0.5f, true, "##.."},
                          {ImageFill::RadialTop, 0.3f, true, ".#.."},    {ImageFill::RadialTop, 0.7f, false, "#.##"},
                          {ImageFill::RadialBottom, 0.5f, true, "#..#"}, {ImageFill::RadialTop, 0, true, "...."}};
    for (const Case& each : cases) {
        Show(fmt::format(R"(<Rect><Image color="#000"/></Rect>
                            <Rect name="Dial" anchor="bottom-left" size="400"><Image clockwise="{}"/></Rect>)",
                         each.clockwise));
        Image& image = Get<Image>("Dial");
        image.SetFill(each.fill);
        image.SetFillAmount(each.amount);
        std::string shown;
        for (const std::string& color : ColorsAt({{100, 300}, {300, 300}, {300, 100}, {100, 100}})) {
            shown += color == "FFFFFF" ? '#' : '.';
        }
        EXPECT_EQ(shown, each.shown) << EnumName(each.fill) << " " << each.amount;
    }
}

TEST_F(CanvasDrawingTest, WhatCannotBeSeenIsNotDrawn) {
    Show(R"(<Rect name="Fading" size="100"><Image/></Rect>
            <Rect size="100" pos="2000 0"><Image/></Rect>
            <Rect size="100"><Mask/><Rect size="50" pos="200 0"><Image/></Rect></Rect>
            <Rect><CanvasGroup alpha="0"/><Rect><Image/></Rect></Rect>)");
    Get<Image>("Fading").CrossFadeAlpha(0, 1);
    Engine::RunFrames(30);
    EXPECT_NEAR(Get<Image>("Fading").crossFadedAlpha(), 0.5f, 0.01f);
    EXPECT_EQ(CanvasContents::VisibleGraphics().size(), 1u);
    Engine::RunFrames(31);
    EXPECT_TRUE(CanvasContents::VisibleGraphics().empty());
}

}  // namespace
