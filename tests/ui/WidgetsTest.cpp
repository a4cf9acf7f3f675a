/*
 * Drives the game's widgets as a player would, on a canvas built from short XML snippets. A test
 * shows its snippet, presses, sets values or resizes the window, lets frames pass, and then reads
 * the resulting objects. Where a widget animates or lays itself out, the check comes after
 * Engine::Step or Engine::RunFor; a check made straight after a call shows what has to hold at
 * once.
 */
#include "engine/render/Screen.h"
#include "engine/render/renderers/MeshRenderer.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/ScrollView.h"
#include "support/CanvasTest.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/bars/ProgressBar.h"
#include "ui/widgets/buttons/ButtonEffects.h"
#include "ui/widgets/buttons/OnButtonHoldWrapper.h"
#include "ui/widgets/decor/Badges.h"
#include "ui/widgets/decor/PingAnimation.h"
#include "ui/widgets/decor/TextWithAutoScroll.h"
#include "ui/widgets/layout/CenterObjectInScrollRect.h"
#include "ui/widgets/layout/PoolingSystemScrollRect.h"

namespace {

class GameWidgets : public CanvasTest {
protected:
    // Returns the first T in the scene, so the snippet should hold just one component of that
    // type.
    template <class T>
    Ref<T> ShowOne(std::string_view xml) {
        Show(xml);
        return Scenes::FindFirst<T>();
    }
    // The path must name an object in the scene, because the lookup's result is dereferenced at
    // once.
    template <class T>
    static Ref<T> Part(std::string_view path) {
        return Scenes::Find(path)->GetComponent<T>();
    }
    static Vec2 Middle() { return Screen::size() / 2.f; }
};

TEST_F(GameWidgets, AWrapperHidesWithoutAnActionAndRemembersTheLastOne) {
    const auto wrapper = ShowOne<ButtonWrapper_UI2>(R"(<Use template="Popups/ActionButton"/>)");
    int clicks = 0;
    wrapper->SetActionCallback([&] { ++clicks; });
    wrapper->SetActionCallback(nullptr);
    // The second null is the point: it must not replace the remembered action, or the restored
    // button would have nothing to count.
    wrapper->SetActionCallback(nullptr);
    EXPECT_FALSE(wrapper->gameObject().activeSelf());
    wrapper->RestoreActionCallback();
    Tap("ActionButton");
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(Part<Image>("Face")->greyscale());
}

TEST_F(GameWidgets, AHoldRepeatsUntilTheRelease) {
    const auto hold = ShowOne<OnButtonHoldWrapper>(
        R"(<Rect><Button/><OnButtonHoldWrapper holdDuration="0.5" loopAction="true" loopIntervalDuration="0.2"/></Rect>)");
    int actions = 0;
    hold->held.Add([&] { ++actions; });
    Press(Middle());
    Engine::RunFor(1);
    Release();
    Engine::RunFor(1);
    // Within the held second the action comes at 0.5, 0.7 and 0.9; the next would be due at 1.1.
    // The second after the release adds none.
    EXPECT_EQ(actions, 3);
}

TEST_F(GameWidgets, PressTintsComeBackEvenIfTheButtonWokeMidPress) {
    const auto button = ShowOne<ButtonEffects>(
        R"(<Rect name="Key"><Image color="#ff0000"/><ButtonEffects objectsToChangeColor="." onPressedColor="black"/></Rect>)");
    button->SetInteractable(false);
    Press(Middle());
    // The button becomes interactable between a press and its release, so that release has no tint
    // of its own to undo. The next full press must still start from red and return to it.
    button->SetInteractable(true);
    Release();
    Press(Middle());
    // The expected 0.5 is midway between the image's red of 1 and the black's 0.
    EXPECT_EQ(Part<Image>("Key")->color(), (Color{0.5f, 0, 0, 1}));
    Release();
    EXPECT_EQ(Part<Image>("Key")->color(), Colors::kRed);
}

TEST_F(GameWidgets, BarsClampAnimateAndShareTheirTiersEqually) {
    const auto bar =
        ShowOne<ProgressBar>(R"(<Use template="Widgets/ProgressBar"><ProgressBarMultiTier background="Tiers"/>
                                               <Rect name="Tiers"><Image/></Rect></Use>)");
    bar->SetValueMin(5);
    bar->SetValueMax(15);
    // The range is 5 to 15, so -3 counts as 5 and fills nothing. The 10 fills (10 - 5) / 10 = 0.5,
    // but only once the animation has run, which is why the fill is still 0 right after the call.
    bar->SetValueCurrent(-3);
    bar->SetValueCurrent(10);
    EXPECT_EQ(Part<Image>("Fill")->fillAmount(), 0);
    Engine::RunFor(0.3);
    EXPECT_EQ(Part<Image>("Fill")->fillAmount(), 0.5f);
    bar->SetValueCurrent(99);
    EXPECT_EQ(Part<Label>("Label")->text(), "15/15");

    const auto tiers = bar->GetComponent<ProgressBarMultiTier>();
    // The tiers are given out of order and each takes a third of the bar, whatever its length. A
    // value of 20 fills the first and half of the second: 1.5 / 3 = 0.5, where a plain 20 / 60
    // would give a third.
    tiers->Initialize({{30, 60}, {0, 10}, {10, 30}});
    for (const auto& [value, fill] : {std::pair(20.f, 0.5f), {60, 1}, {-5, 0}}) {
        tiers->SetCurrentValue(value);
        Engine::RunFor(0.3);
        EXPECT_FLOAT_EQ(Part<Image>("Tiers")->fillAmount(), fill);
    }
}

TEST_F(GameWidgets, ALongListKeepsTheItemsInViewInASmallPool) {
    const auto list = ShowOne<PoolingSystemScrollRect>(
        R"(<Rect size="800 1000"><ScrollView/><PoolingSystemScrollRect itemTemplate="Row"/>
        <Rect name="Items" anchor="top-edge"/><Rect name="Row" active="false"/></Rect>)");
    const auto view = list->GetComponent<ScrollView>();
    list->InitData({100, 50, 200});
    // The items take 350 and the spaces 24. The third starts after 150 of items and 14 of space,
    // and 164 + 200 leaves 10 below it.
    EXPECT_EQ(view->content()->size().y, 374);
    EXPECT_EQ(Scenes::Find("Items/2")->rectTransform().anchoredPosition().y, -164);
    EXPECT_EQ(CenterObjectInScrollRect::NormalizeScrollDistance(*view, kHorizontal, 5), 0);

    // This makes a list of a hundred heights of 140, not one of two values, and brings the total
    // to 103 items.
    list->AddNewItem(List<float>(100, 140));
    list->GoToPosition(0);
    Engine::RunFor(2);
    // Nineteen objects serve all 103 items. Position 0 is the end of the list, so item 95 has an
    // object now; position 1 is the start, where items 0 to 18 have them.
    EXPECT_EQ(view->content()->gameObject().childCount(), 19);
    const RectTransform& item = Scenes::Find("Items/95")->rectTransform();
    // The items after this one are together taller than half the view, so the end of the list
    // doesn't stop it from reaching the centre.
    CenterObjectInScrollRect::ScrollToCenter(*view, item);
    EXPECT_NEAR(item.WorldBounds().center().y, Middle().y, 0.1);
    list->GoToPosition(1);
    Engine::RunFor(2);
    EXPECT_TRUE(Scenes::Find("Items/0") && Scenes::Find("Items/18"));
}

TEST_F(GameWidgets, ABackgroundFollowsHalfTheWayUpAndStaysInPlaceInAnotherWindow) {
    Show(
        R"(<Rect name="Hills" size="100"><UIParallaxElement toFollow="Tower"/></Rect><Rect name="Tower" size="100"/>)");
    Named("Tower").rectTransform().SetAnchoredPosition({300, 100});
    Engine::Step();
    // Half of the tower's 100 upward is followed, and nothing of its 300 sideways.
    EXPECT_EQ(BoundsOf("Hills").center(), Middle() + Vec2(0, 50));
    Screen::SetSize(540, 960);
    Engine::Step();
    // The window is half as large in both directions, so the same offset of 50 canvas units covers
    // 25 pixels.
    EXPECT_EQ(BoundsOf("Hills").center(), Middle() + Vec2(0, 25));
}

TEST_F(GameWidgets, AGridsColumnsFillTheWidthInEveryWindow) {
    ShowOne<GridLayout>(R"(<Rect name="Grid" anchor="top-edge" size="-80 200">
        <GridLayout cellSize="440 88" spacing="12" columns="2"/><GridLayoutToAspectRatio/>
        <Rect name="Left"/><Rect name="Right"/></Rect>)");
    // The grid is 1080 - 80 = 1000 wide, and each column gets half of that less one spacing of 12.
    // At a width of 1440 the same sum gives 680 - 12 = 668. The height of 88 stays as written.
    EXPECT_EQ(BoundsOf("Left").size(), Vec2(488, 88));
    Screen::SetSize(1440, 1920);
    Engine::Step();
    EXPECT_EQ(BoundsOf("Right").size(), Vec2(668, 88));
    Screen::SetSize(1080, 1920);
    Engine::Step();
    // Going back must give exactly the first width, so a column can't be derived from its previous
    // size.
    EXPECT_EQ(BoundsOf("Left").size(), Vec2(488, 88));
}

TEST_F(GameWidgets, APictureKeepsItsShareOfTheScreenWithinItsLimits) {
    const auto scaleOn = [&](int width, int height, std::string_view fields) {
        Screen::SetSize(width, height);
        Show(fmt::format(R"(<Rect name="Logo" size="100 130"><ScaleFromAspectRatio {}/></Rect>)", fields));
        const float scale = Named("Logo").transform().localScale().x;
        const float itsHeight = Named("Logo").rectTransform().size().y;
        // The old canvas goes, and a step passes, before the next call shows another "Logo", so
        // that the name finds the new one.
        Destroy(canvas);
        Engine::Step();
        return Vec2(scale, itsHeight);
    };
    EXPECT_NEAR(scaleOn(2000, 1000, R"(scaleWithWidth="true")").x, 1.13, 0.001);
    EXPECT_NEAR(scaleOn(1200, 900, R"(scaleWithWidth="true")").x, 0.8, 0.001);
    // The same window gave 0.8 above; with scaleOnlyUp the scale doesn't drop below 1.
    EXPECT_EQ(scaleOn(1200, 900, R"(scaleWithWidth="true" scaleOnlyUp="true")").x, 1);
    const Vec2 byHeight = scaleOn(1000, 1000, R"(keepVerticalSize="true")");
    EXPECT_NEAR(byHeight.x, 1.3, 0.001);
    // The height shrinks as the scale grows: 100 * 1.3 is the original 130, so the picture looks
    // as tall as before.
    EXPECT_NEAR(byHeight.y, 100, 0.01);
}

TEST_F(GameWidgets, AnElementStaysAsWideAsItsParent) {
    Show(R"(<Rect name="Parent" size="700 50"><Rect name="Child" size="100 30"><FitParentWidth/></Rect></Rect>)");
    EXPECT_EQ(BoundsOf("Child").size(), Vec2(700, 30));
    Named("Parent").rectTransform().SetWidth(300);
    Engine::Step();
    EXPECT_EQ(BoundsOf("Child").size(), Vec2(300, 30));
}

TEST_F(GameWidgets, ACurvedPlaneBulgesAndFadesAtItsEdges) {
    const Ref<GameObject> object = Build(
        R"(<Object><MeshRenderer/><CurvedPlane segmentsX="2" segmentsY="2" xRange="0 180" yRange="45 135"/></Object>)");
    Engine::Step();
    const Mesh& mesh = object->GetComponent<MeshRenderer>()->mesh;
    // Two segments each way need 3 * 3 vertices. Number 4 is the centre, at 90 degrees on both
    // ranges, and the only one that isn't on an edge, hence the only opaque one.
    ASSERT_EQ(mesh.vertices.count(), 9);
    EXPECT_NEAR(glm::distance(mesh.vertices[4].position, Vec3(0, 0, 1)), 0, 1e-5);
    EXPECT_NEAR(glm::distance(mesh.vertices[0].position, Vec3(std::sqrt(0.5f), std::sqrt(0.5f), 0)), 0, 1e-5);
    for (int i = 0; i < 9; ++i) EXPECT_EQ(mesh.vertices[i].color.a, i == 4 ? 1 : 0) << i;
    // Four cells of two triangles make 24 indices. The two triangles of the first cell share the
    // diagonal from 1 to 3.
    ASSERT_EQ(mesh.indices.count(), 24);
    const std::array<uint16_t, 6> firstCell{0, 3, 1, 4, 1, 3};
    EXPECT_TRUE(std::equal(firstCell.begin(), firstCell.end(), mesh.indices.begin()));
}

TEST_F(GameWidgets, OnlyALongDescriptionScrollsItself) {
    const auto text = ShowOne<TextWithAutoScroll>(
        R"(<Rect size="300 100"><ScrollView/><TextWithAutoScroll scrollRect="." description="Words"/>
        <Rect name="Words" anchor="top-edge"><Label/><SizeFitter/></Rect></Rect>)");
    const auto view = text->GetComponent<ScrollView>();
    text->SetText("one\ntwo\nthree\nfour\nfive");
    Engine::RunFor(4);
    // Five lines overflow the height of 100, and after four seconds the scroll is about halfway;
    // the tolerance allows for frame timing.
    EXPECT_NEAR(view->verticalPosition(), 0.5, 0.03);
    text->SetText("one");
    // A text that fits switches scrolling off within SetText, with no frame in between.
    EXPECT_EQ(view->axes(), Axes::None);
}

TEST_F(GameWidgets, BadgesAndPingsHideThemselves) {
    const auto badge = ShowOne<SomethingToClaimBehavior>(
        R"(<Rect><Use template="Widgets/ClaimBadge"/><Use template="Widgets/Ping"/></Rect>)");
    badge->ShowSomethingToClaim(3);
    EXPECT_EQ(Part<Label>("Badge/Label")->text(), "3");
    badge->ShowSomethingToClaim(0);
    EXPECT_FALSE(Scenes::Find("Badge"));
    for (const float scale : {2.f, 5.f}) {
        Scenes::FindFirst<PingAnimation>()->Play(scale, 1, 1, 1, 1, 1);
        EXPECT_TRUE(Part<Image>("Ring")->enabled());
        Engine::RunFor(1.5);
        EXPECT_FALSE(Part<Image>("Ring")->enabled());
        // Both runs end at 2, so a requested 5 is held to that. Only the image is disabled, which
        // is why the ring can still be found.
        EXPECT_EQ(Scenes::Find("Ring")->transform().localScale().x, 2);
    }
}

}  // namespace
