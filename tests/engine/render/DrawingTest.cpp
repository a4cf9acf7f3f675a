#include "engine/render/Camera.h"
#include "engine/render/ColorTable.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/Atlas.h"
#include "engine/render/renderers/MeshRenderer.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "support/EngineTest.h"

namespace {

MATCHER_P(LooksLike, expected, "looks like " + ToText(expected)) {
    const Color off = arg - expected;
    *result_listener << ToText(arg);
    return glm::length(Vec4(off.r, off.g, off.b, off.a)) < 0.03f;
}

// A screen of 40 by 40 pixels, on which a world unit is a pixel and the origin is in the middle.
class DrawingTest : public EngineTest {
protected:
    void SetUp() override {
        Screen::SetSize(40, 40);
        camera = Build(R"(<Object pos="0 0 -50"><Camera orthographic="true" orthographicSize="20"/></Object>)")
                     ->GetComponent<Camera>();
    }
    void TearDown() override {
        Screen::SetSize(540, 960);
        EngineTest::TearDown();
    }

    static SpriteRenderer& Square(Color color, Vec3 position = {}) {
        SpriteRenderer& square = *Spawn<SpriteRenderer>();
        square.sprite = Sprite::White();
        square.size = {10, 10};
        square.color = color;
        square.transform().SetPosition(position);
        return square;
    }

    static Color PixelAt(int x, int y) { return Screen::Capture().Get(20 + x, 19 - y); }

    Ref<Camera> camera;
};

TEST_F(DrawingTest, SortsByOrderThenDepthAndHonoursLayers) {
    Square(Colors::kRed, {0, 10, 0});
    SpriteRenderer& far = Square(Colors::kGreen, {0, 10, 5});
    EXPECT_THAT(PixelAt(0, 10), LooksLike(Colors::kRed));
    EXPECT_THAT(PixelAt(0, -10), LooksLike(Colors::kBlack));

    far.sortingOrder = 1;
    EXPECT_THAT(PixelAt(0, 10), LooksLike(Colors::kGreen));

    far.gameObject().SetLayer(Layers::Named("Background"));
    ParseText("-Background", camera->cullingMask);
    EXPECT_THAT(PixelAt(0, 10), LooksLike(Colors::kRed));
}

TEST_F(DrawingTest, PaintsDifferWithinOneBatch) {
    const std::pair<Paint, Color> cases[] = {
        {{.color = Colors::kRed.WithAlpha(0.5f)}, {0.5f, 0, 0.5f}},
        {{.color = Colors::kRed, .additive = 1}, {1, 0, 1}},
        {{.color = Colors::kRed, .flash = Colors::kGreen.WithAlpha(0.5f)}, {0.5f, 0.5f, 0}},
        {{.color = Colors::kRed, .grey = 1}, {0.3f, 0.3f, 0.3f}},
        {{.color = Colors::kRed, .glow = {0, 0.5f, 0, 0}}, {1, 0.5f, 0}},
    };
    RenderTexture target(std::size(cases), 1);
    target.Clear(Colors::kBlue);
    const float width = 1.f / std::size(cases);
    for (int x = 0; const auto& each : cases) target.DrawQuad(nullptr, {x++ * width, 0, width, 1}, each.first);

    const int callsBefore = Batcher::drawCalls();
    const Bitmap drawn = target.Read();
    EXPECT_EQ(Batcher::drawCalls() - callsBefore, 1);
    for (int x = 0; const auto& each : cases) EXPECT_THAT(drawn.Get(x++, 0), LooksLike(each.second));
}

TEST_F(DrawingTest, SlicesKeepTheirBordersAndClipsNest) {
    Assets::Provide("art/tests/test_frame.svg", R"(<svg width="12" height="12" data-border="4">
        <rect width="12" height="12" fill="#00ff00"/><rect width="12" height="4" fill="#ff0000"/></svg>)");
    Sprite::LoadFile("art/tests/test_frame.svg");
    RenderTexture target(40, 40);
    Batcher batcher;
    RenderTexture::CatchUpAll(batcher);
    target.MakeTarget();
    batcher.BeginPixels(target.size());
    batcher.PushClip({10, 0, 30, 40});
    batcher.PushClip({0, 0, 30, 40});
    batcher.DrawSliced(Sprite::Get("test_frame"), {0, 0, 40, 40});
    batcher.Flush();

    const Bitmap drawn = target.Read();
    EXPECT_THAT(drawn.Get(20, 2), LooksLike(Colors::kRed));
    EXPECT_THAT(drawn.Get(20, 9), LooksLike(Colors::kGreen));
    EXPECT_EQ(drawn.Get(9, 20), Colors::kClear);
    EXPECT_EQ(drawn.Get(30, 20), Colors::kClear);
}

TEST_F(DrawingTest, ATrailFollowsItsObjectAndFades) {
    const Ref<GameObject> spark =
        Build(R"(<Object><TrailRenderer time="1" startWidth="6" endWidth="6" endColor="#ffffff"/></Object>)");
    for (const float x : {-15, 0, 15}) {
        spark->transform().SetPosition({x, 0, 0});
        Engine::RunFrames(1);
    }
    EXPECT_THAT(PixelAt(-10, 2), LooksLike(Colors::kWhite));
    EXPECT_THAT(PixelAt(-10, 4), LooksLike(Colors::kBlack));
    Engine::RunFor(1.1);
    EXPECT_THAT(PixelAt(-10, 2), LooksLike(Colors::kBlack));
}

TEST_F(DrawingTest, AMeshRepeatsItsTexture) {
    const auto stripes = std::make_shared<Texture>(1, 2, Colors::kRed);
    stripes->SetPixel(0, 1, Colors::kGreen);
    stripes->SetRepeating(true);
    stripes->SetSmooth(false);
    MeshRenderer& road = *Spawn<MeshRenderer>();
    road.texture = stripes;
    road.mesh.AddQuad({{{{-5, 0, 0}, {0, 0}}, {{5, 0, 0}, {1, 0}}, {{5, 20, 0}, {1, 2}}, {{-5, 20, 0}, {0, 2}}}});
    EXPECT_THAT(PixelAt(0, 12), LooksLike(Colors::kRed));
    EXPECT_THAT(PixelAt(0, 17), LooksLike(Colors::kGreen));
}

TEST_F(DrawingTest, ACachedCameraKeepsItsPictureUntilAskedAgain) {
    SpriteRenderer& scenery = Square(Colors::kRed, {0, 10, 0});
    Camera& cache = *Instantiate(camera);
    cache.SetEnabled(false);
    cache.targetTexture = std::make_shared<RenderTexture>(40, 40);
    cache.RequestRender();
    camera->cullingMask = {0};
    camera->backdrop = cache.targetTexture;
    EXPECT_THAT(PixelAt(0, 10), LooksLike(Colors::kRed));

    scenery.color = Colors::kGreen;
    EXPECT_THAT(PixelAt(0, 10), LooksLike(Colors::kRed));
    cache.RequestRender();
    EXPECT_THAT(PixelAt(0, 10), LooksLike(Colors::kGreen));
}

TEST_F(DrawingTest, ShadersSeeGlobalTexturesAndABrokenOneNamesItsLine) {
    const auto table = std::make_shared<ColorTable>(2);
    std::vector<Color> colors(8, Colors::kRed);
    colors.back() = Colors::kBlue;
    table->SetColors(colors);
    Material::SetGlobalTexture("mylut3d", table);
    SpriteRenderer& square = Square(Colors::kWhite);
    square.material().shader = "color_table";
    EXPECT_THAT(PixelAt(0, 0), LooksLike(Colors::kBlue));

    Assets::Provide("shaders/test_broken.frag", "void main() {\n    result = nothing;\n}");
    square.material().shader = "test_broken";
    EXPECT_THAT(PixelAt(0, 0), LooksLike(Colors::kWhite));
    EXPECT_THAT(Errors::Take(), testing::ElementsAre(testing::HasSubstr("test_broken.frag:2")));
}

TEST_F(DrawingTest, AFrameIsDrawnOnlyWhenItDiffersAndThenEqualsAFreshOne) {
    Screen::SetSize(200, 200);
    camera->orthographicSize = 100;
    Square(Colors::kGreen.WithAlpha(0.5f)).size = {150, 150};
    SpriteRenderer& mover = Square(Colors::kRed, {-60, 0, 1});
    SpriteRenderer& shaded = Square(Colors::kWhite, {60, 60, -1});
    shaded.material().shader = "wheel_blend";
    const auto picture = std::make_shared<Texture>(1, 1, Colors::kBlue);
    shaded.material().SetTexture("_MainTex1", picture);
    const auto painted = std::make_shared<RenderTexture>(1, 1);
    Square(Colors::kWhite, {60, -60, -1}).sprite = painted->sprite();
    Screen::Capture();

    const std::pair<const char*, std::function<void()>> changes[] = {
        {"place",
         [&] {
             mover.transform().SetPosition({0, 40, 1});
         }},
        {"colour", [&] { mover.color = Colors::kBlue; }},
        {"order", [&] { mover.sortingOrder = 1; }},
        {"gone", [&] { mover.SetEnabled(false); }},
        {"pixel", [&] { picture->SetPixel(0, 0, Colors::kRed); }},
        {"uniform", [&] { shaded.material().SetFloat("_Factor", 1); }},
        {"render texture", [&] { painted->Clear(Colors::kRed); }},
        {"background", [&] { camera->backgroundColor = Colors::kBlue; }},
        {"size", [&] { Screen::SetSize(190, 200); }},
    };
    for (const auto& [name, change] : changes) {
        EXPECT_FALSE(Screen::Refresh()) << name;
        const Bitmap before = Screen::Read();
        change();
        EXPECT_TRUE(Screen::Refresh()) << name;
        const Bitmap retouched = Screen::Read();
        EXPECT_TRUE(retouched.rgba != before.rgba && retouched.rgba == Screen::Capture().rgba) << name;
    }
}

TEST_F(DrawingTest, OnlyWhatIsSolidHidesAChangeBehindIt) {
    Assets::Provide("art/tests/test_covers.svg", R"(<sheet>
        <svg id="test_wall" width="64" height="64"><rect width="64" height="64" fill="#0000ff"/></svg>
        <svg id="test_pane" width="64" height="64"><rect width="64" height="64" fill-opacity=".5"/></svg></sheet>)");
    Sprite::LoadFile("art/tests/test_covers.svg");
    SpriteRenderer& behind = Square(Colors::kRed);
    const std::pair<std::string, bool> covers[] = {
        {R"(<Rect><Image/></Rect>)", true},
        {R"(<Rect><Image sprite="test_wall" tiled="true"/></Rect>)", true},
        {R"(<Rect anchor="0 0 1 0.5"><Image/></Rect><Rect anchor="0 0.5 1 1"><Image/></Rect>)", true},
        {R"(<Rect anchor="0 0 1 0.45"><Image/></Rect><Rect anchor="0 0.5 1 1"><Image/></Rect>)", false},
        {R"(<Rect><Image sprite="test_pane"/></Rect>)", false},
        {R"(<Rect><Image color="#00000080"/></Rect>)", false},
        {R"(<Rect><Image color="#000080" additive="true"/></Rect>)", false},
        {R"(<Rect anchor="0 0 1 0.5"><Mask/><Rect anchor="0 0 1 2"><Image/></Rect></Rect>)", false},
    };
    for (const auto& [cover, hides] : covers) {
        const Ref<GameObject> canvas = Build("<Rect><Canvas/>" + cover + "</Rect>");
        behind.color = Colors::kRed;
        // A picture is known to be solid once it has been drawn.
        Screen::Capture();
        Screen::Refresh();
        behind.color = Colors::kGreen;
        EXPECT_EQ(Screen::Refresh(), !hides) << cover;
        const Bitmap retouched = Screen::Read();
        EXPECT_TRUE(retouched.rgba == Screen::Capture().rgba) << cover;
        DestroyImmediate(canvas);
    }
}

TEST_F(DrawingTest, WhatIsPartlyHiddenStaysBehindWhatHidesIt) {
    Screen::SetSize(64, 64);
    // The ground and the covers share a page, and the haze between them has its own.
    const Ref<GameObject> canvas = Build(R"(<Rect><Canvas/>
        <Rect><Image color="#ff0000"/></Rect>
        <Rect name="Haze"><Image color="#ffffff80"/></Rect>
        <Rect anchor="0 0 1 0.5"><Image color="#00ff00"/></Rect>
        <Rect anchor="0 0.4 1 0.6"><Image/></Rect></Rect>)");
    const auto haze = std::make_shared<Texture>(1, 1, Colors::kBlue);
    canvas->Find("Haze")->GetComponent<Image>()->SetSprite(haze->sprite());
    // A picture is known to be solid once it has been drawn.
    Screen::Capture();
    const Bitmap drawn = Screen::Capture();
    EXPECT_THAT(drawn.Get(10, 10), LooksLike(Color{0.5f, 0, 0.5f}));
    EXPECT_THAT(drawn.Get(10, 50), LooksLike(Colors::kGreen));
}

TEST_F(DrawingTest, APictureThatLostItsPlaceToOthersIsDrawnAgain) {
    // More than the atlas keeps.
    constexpr int kPictures = 60;
    std::string sheet;
    for (int i = 0; i < kPictures; ++i) {
        sheet += fmt::format(R"(<svg id="test_big_{0}" width="500" height="500">)"
                             R"(<rect width="500" height="500" fill="#{1:02x}80{2:02x}"/></svg>)",
                             i, i * 4, 255 - i * 4);
    }
    Assets::Provide("art/tests/test_big.svg", "<sheet>" + sheet + "</sheet>");
    Sprite::LoadFile("art/tests/test_big.svg");
    SpriteRenderer& square = Square(Colors::kWhite);
    square.size = {500, 500};
    const auto expectEachInItsColor = [&] {
        for (int i = 0; i < kPictures; ++i) {
            square.sprite = Sprite::Get(fmt::format("test_big_{}", i));
            for (int frame = 0; frame < 4; ++frame) Screen::Refresh();
            const auto red = static_cast<float>(i * 4) / 255;
            EXPECT_THAT(Screen::Read().Get(20, 20), LooksLike(Color{red, 0.5f, 1 - red})) << i;
        }
    };
    expectEachInItsColor();
    expectEachInItsColor();
    Atlas::RenewWorld(true);
    expectEachInItsColor();
}

TEST_F(DrawingTest, ConversionsAgreeWithWhatAPitchedCameraDraws) {
    Screen::SetSize(90, 160);
    camera->orthographic = false;
    camera->fieldOfView = 18;
    camera->transform().SetEulerAngles({21, 0, 0});
    camera->transform().SetPosition(-camera->transform().forward() * 262.f);
    EXPECT_LT(glm::distance(camera->WorldToScreenPoint({0, 0, 0}), Vec3(45, 80, 262)), 0.01f);

    const Vec3 onGround(15, 0, 70);
    const Vec3 screen = camera->WorldToScreenPoint(onGround);
    EXPECT_LT(glm::distance(camera->ScreenToWorldPoint(screen), onGround), 0.01f);
    const Ray ray = camera->ScreenPointToRay(screen);
    EXPECT_LT(glm::distance(ray.GetPoint(Plane().Raycast(ray).value()), onGround), 0.01f);
    EXPECT_FALSE(Plane().Raycast({{0, 1, 0}, {0, 1, 0}}));

    Square(Colors::kRed, onGround).size = {3, 3};
    EXPECT_THAT(Screen::Capture().Get(int(screen.x), 159 - int(screen.y)), LooksLike(Colors::kRed));
}

}  // namespace
