#include "engine/ui/widgets/ScrollView.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/PooledGrid.h"
#include "support/CanvasTest.h"

namespace {

class NumberedCells : public Component, public GridDataSource {
public:
    int numberOfCells() override { return count; }
    void cellSetup(int index, GameObject& cell) override {
        cell.SetName(fmt::format("Cell{}", index));
        ++filled;
    }
    void cellWillBeRepurposed(GameObject&) override { --filled; }

    int count = 3001;
    int filled = 0;
};

// A view 500 high at the bottom of the screen, over 1500 of content.
class ScrollViewTest : public CanvasTest {
protected:
    void ShowList(std::string_view fields = "", std::string_view content = "") {
        Show(fmt::format(R"(<Rect name="View" anchor="bottom-left" size="500"><ScrollView {}/>
                              <Rect name="Content" anchor="top-edge" size="0 1500">{}</Rect></Rect>)",
                         fields, content));
    }
    ScrollView& view() { return Get<ScrollView>("View"); }
    float scrolled() { return Named("Content").rectTransform().anchoredPosition().y; }
};

TEST_F(ScrollViewTest, ADragTakesThePressFromAButtonButAWobbleDoesNot) {
    ShowList(R"(inertia="false")", R"(<Rect name="Row"><Button/></Rect>)");
    int clicks = 0;
    Get<Button>("Row").AddListener([&] { ++clicks; });
    Press({250, 100});
    MoveTo({250, 110});
    Release();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(scrolled(), 0);

    Press({250, 100});
    MoveTo({250, 350}, 5);
    EXPECT_FALSE(Get<Button>("Row").isPressed());
    Release();
    EXPECT_EQ(clicks, 1);
    EXPECT_NEAR(view().verticalPosition(), 0.75f, 0.001f);
}

TEST_F(ScrollViewTest, AFlingCoastsAndComesToRestAtTheEnd) {
    for (const std::string_view fields : {"", R"(elastic="false")"}) {
        ShowList(fields);
        Press({250, 50});
        MoveTo({250, 450}, 5);
        Release();
        Engine::RunFor(2);
        EXPECT_NEAR(scrolled(), 1000, 0.1f) << fields;

        int changes = 0;
        view().valueChanged.Add([&](Vec2) { ++changes; });
        Engine::RunFrames(10);
        EXPECT_EQ(changes, 0) << fields;
        view().SetVerticalPosition(0.5f);
        Engine::RunFrames(10);
        EXPECT_EQ(changes, 1) << fields;
        DestroyImmediate(canvas);
    }
}

TEST_F(ScrollViewTest, APullPastTheEndResistsAndSpringsBack) {
    ShowList();
    Press({250, 450});
    MoveTo({250, 50}, 10);
    EXPECT_THAT(scrolled(), testing::AllOf(testing::Lt(-50), testing::Gt(-250)));
    Release();
    Engine::RunFor(1);
    EXPECT_NEAR(scrolled(), 0, 0.1f);
}

TEST_F(ScrollViewTest, NestedViewsShareDragsByDirectionAndTheWheelGoesToTheList) {
    ShowList(R"(inertia="false")", R"(<Rect name="Strip"><ScrollView axes="Horizontal" inertia="false"/>
                                        <Rect anchor="left-edge" size="900 0"/></Rect>)");
    Press({400, 100});
    MoveTo({200, 120}, 2);
    Release();
    EXPECT_NEAR(Get<ScrollView>("Strip").horizontalPosition(), 0.5f, 0.001f);
    EXPECT_EQ(scrolled(), 0);

    Press({400, 100});
    MoveTo({380, 300}, 2);
    Release();
    InputFeed::TurnWheel(-1);
    Engine::Step();
    EXPECT_NEAR(scrolled(), 200 + 160, 0.1f);
    InputFeed::TurnWheel(50);
    Engine::Step();
    EXPECT_NEAR(scrolled(), 0, 0.1f);
}

TEST_F(ScrollViewTest, ThePositionIsSetAgainstContentThatWasOnlyJustAdded) {
    ShowList("", R"(<VerticalLayout/><SizeFitter/><Rect name="Row" size="400"/>)");
    EXPECT_EQ(view().verticalPosition(), 1);
    Instantiate(Named("Row"), &Named("Content"));
    view().SetVerticalPosition(0);
    EXPECT_NEAR(scrolled(), 300, 0.1f);
}

TEST_F(ScrollViewTest, APooledGridKeepsOnlyTheCellsInView) {
    Show(R"(<Rect name="View" anchor="bottom-left" size="300 450"><ScrollView/><PooledGrid cell="Cell" cellSize="100"/>
              <Rect name="Content" anchor="top-edge"/><Rect name="Cell" active="false"/></Rect>)");
    const Ref<NumberedCells> cells = Spawn<NumberedCells>();
    PooledGrid& grid = Get<PooledGrid>("View");
    grid.SetDataSource(cells.get());
    EXPECT_EQ(cells->filled, 15);
    EXPECT_EQ(BoundsOf("Cell4"), (Rect{100, 250, 100, 100}));

    view().SetVerticalPosition(0);
    Engine::Step();
    EXPECT_EQ(BoundsOf("Cell3000"), (Rect{0, 0, 100, 100}));
    grid.ScrollToCell(1501);
    EXPECT_NEAR(BoundsOf("Cell1501").center().y, 225, 0.1f);
    EXPECT_LE(Named("Content").childCount(), 18);

    cells->count = 4;
    grid.Reload();
    EXPECT_EQ(cells->filled, 4);
    EXPECT_NEAR(BoundsOf("Cell3").y, 250, 0.1f);
    EXPECT_EQ(Named("Content").GetComponentsInChildren<RectTransform>().count(), 1 + 4);
}

}  // namespace
