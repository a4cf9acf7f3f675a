#include "engine/ui/layout/Layout.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/layout/GridLayout.h"
#include "support/CanvasTest.h"

namespace {

// Wraps like a text: 600 wide on one line of 40.
class Paragraph : public Graphic {
    float PreferredWidth() override { return 600; }
    float PreferredHeight() override { return 40 * std::ceil(600 / rectTransform().size().x); }
    void Draw(const GraphicContext&) override {}
};
REGISTER_COMPONENT(Paragraph)

using LayoutTest = CanvasTest;

TEST_F(LayoutTest, RowsSizeAndAlignTheirChildren) {
    struct Case {
        std::string_view layout, onA;
        Rect a, b;
    };
    const Case cases[] = {
        {"", "", {100, 75, 100, 50}, {200, 50, 200, 100}},
        {R"(align="TopLeft" padding="10 20" spacing="5")", "", {10, 130, 100, 50}, {115, 80, 200, 100}},
        {R"(align="BottomRight" padding="1 2 3 4")", "", {197, 2, 100, 50}, {297, 2, 200, 100}},
        {R"(childWidth="Stretch" childHeight="Stretch" spacing="20")", "", {0, 0, 240, 200}, {260, 0, 240, 200}},
        {R"(childWidth="Stretch")", R"(<LayoutElement width="50"/>)", {0, 75, 50, 50}, {50, 50, 450, 100}},
        {"", R"(<LayoutElement flex="1"/>)", {0, 75, 300, 50}, {300, 50, 200, 100}},
        {"", R"(<LayoutElement ignore="true"/>)", {200, 75, 100, 50}, {150, 50, 200, 100}},
    };
    for (const Case& each : cases) {
        Show(fmt::format(R"(<Rect anchor="bottom-left" size="500 200"><HorizontalLayout {}/>
                              <Rect name="A" size="100 50">{}</Rect><Rect active="false"/>
                              <Rect name="B" size="200 100" pivot="0 0"/></Rect>)",
                         each.layout, each.onA));
        EXPECT_EQ(BoundsOf("A"), each.a) << each.layout << each.onA;
        EXPECT_EQ(BoundsOf("B"), each.b) << each.layout << each.onA;
    }
}

TEST_F(LayoutTest, HeightsFollowWidthsThroughNestedLayoutsInOneRebuild) {
    Show(R"(<Rect name="List" anchor="top" size="220 0"><VerticalLayout childWidth="Stretch" spacing="10"/><SizeFitter/>
              <Rect name="Card"><SizeFitter/><VerticalLayout childWidth="Stretch" childHeight="Preferred" padding="10"/>
                <Rect><Paragraph/></Rect>
              </Rect>
              <Rect name="Footer" size="0 30"/>
            </Rect>)");
    EXPECT_EQ(BoundsOf("Card").height, 3 * 40 + 20);
    EXPECT_EQ(BoundsOf("List").height, 180);

    Named("List").rectTransform().SetWidth(320);
    Layout::RebuildNow(Named("List"));
    EXPECT_EQ(BoundsOf("Footer"), (Rect{380, 1920 - 140, 320, 30}));
}

TEST_F(LayoutTest, ABubbleHugsItsTextUpToALimit) {
    Show(R"(<Rect name="Bubble" size="0"><SizeFitter axes="Both"/><LayoutElement maxWidth="450"/>
              <VerticalLayout childWidth="Preferred" childHeight="Preferred" padding="25"/><Rect><Paragraph/></Rect>
            </Rect>)");
    EXPECT_EQ(BoundsOf("Bubble").size(), Vec2(450, 130));
}

TEST_F(LayoutTest, RebuildsOnceForEachChangeAndNeverWithout) {
    Show(R"x(<Rect name="List" size="100"><VerticalLayout/><SizeFitter/>
              <Repeat count="3"><Rect name="Row$(i)" size="100"/></Repeat></Rect>)x");
    const std::pair<std::function<void()>, float> changesAndHeights[] = {
        {[&] { Named("Row0").SetActive(false); }, 200},
        {[&] { Named("Row1").rectTransform().SetHeight(10); }, 110},
        {[&] { Instantiate(Named("Row2"), &Named("List")); }, 210},
        {[&] { DestroyImmediate(&Named("Row1")); }, 200}};
    for (const auto& [change, height] : changesAndHeights) {
        const int before = Layout::rebuildCount();
        change();
        Engine::RunFrames(5);
        EXPECT_EQ(BoundsOf("List").height, height);
        EXPECT_EQ(Layout::rebuildCount(), before + 1);
    }
}

TEST_F(LayoutTest, GridsWrapAndGrow) {
    Show(R"x(<Rect name="Grid" anchor="bottom-left" size="340 0"><SizeFitter/>
              <GridLayout cellSize="100 50" spacing="20 -10" alignLastRow="true"/>
              <Repeat count="5"><Rect name="Cell$(i)"/></Repeat></Rect>)x");
    EXPECT_EQ(BoundsOf("Cell2"), (Rect{240, 40, 100, 50}));
    EXPECT_EQ(BoundsOf("Cell3"), (Rect{60, 0, 100, 50}));

    Get<GridLayout>("Grid").SetColumns(1);
    Engine::Step();
    EXPECT_EQ(BoundsOf("Cell0"), (Rect{120, 160, 100, 50}));
}

}  // namespace
