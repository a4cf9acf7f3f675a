#include "engine/ui/widgets/Button.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/Toggle.h"
#include "support/CanvasTest.h"

namespace {

class ClickLog : public Component {
public:
    void Note(std::string word) { text += word; }

    std::string text;
};
REGISTER_COMPONENT(ClickLog)
REGISTER_ACTIONS(ClickLog, Note)

class ButtonTest : public CanvasTest {
protected:
    std::string& log() { return canvas->GetComponent<ClickLog>()->text; }
};

TEST_F(ButtonTest, APressGoesToTheFrontmostBlockerAndUpwardFromThere) {
    const std::pair<std::string_view, std::string_view> frontsAndClicks[] = {
        {"", "back"},
        {R"(<Rect><Image/></Rect>)", ""},
        {R"(<Rect><HitArea/></Rect>)", ""},
        {R"(<Rect><Image blocksTaps="false"/></Rect>)", "back"},
        {R"x(<Rect size="9" pos="99 0"><Button onClick="Note(front)"/><Rect size="300"><Image/></Rect></Rect>)x",
         "front"},
        {R"x(<Rect><Button onClick="Note(front)" interactable="false"/></Rect>)x", ""},
        {R"x(<Rect><CanvasGroup interactable="false"/><Rect><Button onClick="Note(front)"/></Rect></Rect>)x", ""},
        {R"(<Rect><CanvasGroup blocksTaps="false"/><Rect><Image/></Rect></Rect>)", "back"},
        {R"(<Rect size="9" pos="99 0"><Mask/><Rect size="300"><Image/></Rect></Rect>)", "back"},
        {R"(<Rect><Canvas sortOrder="-1"/><Image/></Rect>)", "back"},
        {R"(<Rect scale="0"><Image/></Rect>)", "back"},
        {R"(<Rect size="300 10" pos="0 99" rotation="90" scale="-1 1"><Image/></Rect>)", ""}};
    for (const auto& [front, clicks] : frontsAndClicks) {
        Show(fmt::format(R"x(<ClickLog/><Rect><Button onClick="Note(back)"/></Rect>{})x", front));
        Tap(Vec2(540, 960));
        EXPECT_EQ(log(), clicks) << front;
        DestroyImmediate(canvas);
        Engine::RunFor(0.5);
    }
}

TEST_F(ButtonTest, TheFaceSinksOnlyWhileThePointerIsOnIt) {
    Show(R"x(<ClickLog/><Rect name="Ok" size="200"><Button onClick="Note(ok)"/><Rect name="Face"/></Rect>)x");
    const auto sunk = [&] { return -Named("Face").rectTransform().anchoredPosition().y; };
    Press({540, 960});
    EXPECT_EQ(sunk(), 7);
    MoveTo({100, 100});
    EXPECT_EQ(sunk(), 0);
    Release();
    EXPECT_EQ(log(), "");

    Press({540, 960});
    InputFeed::CancelPointer();
    Engine::Step();
    Press({540, 960});
    Named("Ok").SetActive(false);
    Release();
    EXPECT_EQ(sunk(), 0);
    EXPECT_EQ(log(), "");
}

TEST_F(ButtonTest, ListenersRunInOrderPastAnErrorAndBoundActionsSurviveThem) {
    Show(R"x(<ClickLog/><Rect name="Ok" size="200"><Button onClick="Note(bound)"/></Rect>)x");
    Button& button = Get<Button>("Ok");
    Button::anyClicked().Add([&](Button&) { log() += "any "; });
    button.AddListener([] { throw GameError("broken"); });
    button.AddListener([&] { log() += " last"; });
    Tap("Ok");
    EXPECT_EQ(std::exchange(log(), ""), "any bound last");
    EXPECT_THAT(Errors::Take(), testing::ElementsAre(testing::HasSubstr("broken")));

    button.RemoveAllListeners();
    Tap("Ok");
    EXPECT_EQ(log(), "any bound");
}

TEST_F(ButtonTest, ATapThatClosesAScreenDoesNotReachTheWorld) {
    Show(R"(<Rect name="Ok" size="200"><Button/></Rect>)");
    Get<Button>("Ok").AddListener([&] { DestroyImmediate(&Named("Ok")); });
    Tap("Ok");
    EXPECT_TRUE(EventSystem::IsPointerOverInterface());
    Tap(Vec2(540, 960));
    EXPECT_FALSE(EventSystem::IsPointerOverInterface());
}

TEST_F(ButtonTest, QuickTapsReachNothingThatHasComeUpSinceTheFirst) {
    Show(R"x(<ClickLog/><Rect><Button onClick="Note(buy )"/></Rect>
             <Rect name="Next" size="80"><Button onClick="Note(next )"/></Rect>
             <Rect name="Skip" size="80" pos="80 0"><Button onClick="Note(skip )"/></Rect>
             <Rect name="Cross" size="80" active="false"><Button onClick="Note(close )"/><TakesHastyTaps/></Rect>)x");
    const Vec2 middle(540, 960);
    Tap("Next");
    Tap("Skip");
    Tap("Next");
    Named("Next").SetActive(false);
    const float stall = 2;
    Engine::Step(stall);
    for (int tap = 0; tap < 3; ++tap) {
        Tap(middle);
        Engine::RunFor(0.25);
    }
    EXPECT_EQ(std::exchange(log(), ""), "next skip next ");
    Engine::RunFor(0.2);
    Tap(middle);
    Tap(middle);
    EXPECT_EQ(std::exchange(log(), ""), "buy buy ");

    EventSystem::EndTaps();
    Tap(middle);
    EXPECT_EQ(log(), "");

    Named("Next").SetActive(true);
    Engine::RunFor(0.5);
    Press(middle);
    Engine::RunFor(2);
    Named("Next").SetActive(false);
    Release();
    Tap(middle);
    EXPECT_EQ(log(), "");
    for (int impatientTap = 0; impatientTap < 5; ++impatientTap) {
        Engine::RunFor(0.2);
        Tap(middle);
    }
    EXPECT_EQ(std::exchange(log(), ""), "buy ");

    Named("Cross").SetActive(true);
    Tap(middle);
    EXPECT_EQ(log(), "close ");
}

TEST_F(ButtonTest, TappablesAreThoseThatAPlayerCanReach) {
    Show(R"(<Rect size="100"><Button/></Rect>
            <Rect name="Backdrop"><Button/></Rect>
            <Rect size="900"><Image/><Rect name="Ok" size="100"><Button/><Image/></Rect>
              <Rect size="100" pos="200 0"><Button interactable="false"/></Rect></Rect>)");
    List<std::string> names;
    for (const Tappable& each : EventSystem::Tappables()) names.push_back(each.object->name());
    EXPECT_THAT(names, testing::ElementsAre("Backdrop", "Ok"));
}

TEST_F(ButtonTest, OneToggleOfAGroupStaysOn) {
    Show(R"(<ClickLog/><ToggleGroup/>
            <Rect name="A" size="100"><Toggle isOn="true" whenOn="Tick" onChange="Note"/><Rect name="Tick"/></Rect>
            <Rect name="B" size="100" pos="200 0"><Toggle/></Rect>)");
    Tap("A");
    EXPECT_TRUE(Named("Tick").activeSelf());
    Tap("B");
    EXPECT_FALSE(Named("Tick").activeSelf());
    EXPECT_TRUE(Get<Toggle>("B").isOn());
    EXPECT_EQ(log(), "false");
}

TEST_F(ButtonTest, ADropdownOpensOverEverythingAndReportsAPickWhileStillOpen) {
    Show(R"x(<ClickLog/>
            <Rect name="Sort" size="300 100"><Mask/><Dropdown list="List" caption="Caption"/>
              <Rect name="Caption"><Label/></Rect>
              <Rect name="List" active="false" anchor="bottom-edge" pivot="0.5 1" size="0 600"><ScrollView/>
                <Rect anchor="top-edge"><VerticalLayout childWidth="Stretch"/><SizeFitter/>
                  <Rect name="Item" size="0 90"><Rect name="Text"><Label/></Rect></Rect>
                </Rect>
              </Rect>
            </Rect>
            <Rect anchor="bottom-edge" size="0 900"><Button onClick="Note(under)"/></Rect>)x");
    Dropdown& dropdown = Get<Dropdown>("Sort");
    dropdown.SetOptions({{"All"}, {"Rare"}, {"Epic"}});
    dropdown.valueChanged.Add([&](int value) { log() += fmt::format("{} {}", value, dropdown.isOpen()); });
    Tap("Sort");
    EXPECT_EQ(BoundsOf("OpenList").height, 270);
    Tap("Item2");
    EXPECT_FALSE(dropdown.isOpen());
    EXPECT_EQ(Get<Graphic>("Caption").VisibleText(), "Epic");

    Tap("Sort");
    Tap(Vec2(50, 50));
    EXPECT_FALSE(dropdown.isOpen());
    dropdown.SetValueSilently(1);
    EXPECT_EQ(log(), "2 true");
}

}  // namespace
