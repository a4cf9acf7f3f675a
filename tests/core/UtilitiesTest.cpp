/*
 * Tests the shared helpers: version and tag comparison, weighted choice, list shuffling, cached
 * values, scroll positions, timed UI routines, drawing and the resource loader. The UI tests build
 * small object trees from markup, start a routine on a component and step the engine by frames or
 * seconds, reading the state between steps. Several cases rest on timing or on exact end states,
 * so the order of steps matters.
 */
#include "core/resources/ResourceLoader.h"
#include "core/util/CachedValue.h"
#include "core/util/CommonUtils.h"
#include "core/util/CoroutineUtils.h"
#include "core/util/Draw2D.h"
#include "core/util/SkeletonUtilities.h"
#include "core/util/TextureUtils.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/render/Screen.h"
#include "engine/skeleton/SkeletonFixture.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"

using UtilitiesTest = SkeletonFixture;

TEST_F(UtilitiesTest, VersionsCompareAsThreeNumbers) {
    using enum VersionCompareResult;
    // The result describes the first version as seen from the second. Parts compare as numbers, so
    // 3.6.0 is older than 3.10.0 although it sorts later as text. A version without exactly three
    // plain numbers gives None.
    const std::tuple<const char*, const char*, VersionCompareResult> cases[] = {
        {"3.6.0", "3.6.0", Current}, {"3.7.0", "3.6.9", Newer},  {"3.6.0", "3.10.0", Older}, {"3.6", "3.6.0", None},
        {"3.6.0.1", "3.6.0", None},  {"3.6.0-b", "3.6.0", None}, {"0.0.1", "", Older}};
    for (const auto& [other, current, result] : cases)
        EXPECT_EQ(CommonUtils::CompareVersions(other, current), result) << other;
}

TEST_F(UtilitiesTest, AWeightOfZeroIsNeverDrawn) {
    // Draws of 0 and 1 fall on the outer edges, where options of weight zero sit, and must still
    // pick the middle one.
    for (const double draw : {0.0, 0.5, 1.0}) EXPECT_EQ(CommonUtils::GetOptionAt({0, 1, 0}, draw), 1);
    EXPECT_EQ(CommonUtils::GetOptionAt({1, 2}, 1), 1);
    EXPECT_EQ(CommonUtils::GetOptionFromChances({0, 0}), 0);
    // An empty list also gives 0, so a caller must check for emptiness before using the result as
    // an index.
    EXPECT_EQ(CommonUtils::GetOptionFromChances({}), 0);
    EXPECT_EQ(CommonUtils::GetObjectFromChancesInDictionary<std::string>({{"a", 0}, {"b", 3}}), "b");
}

TEST_F(UtilitiesTest, SecretsDoNotComeFromTheGamesGenerator) {
    Random::Seed(1);
    const std::string first = CommonUtils::GetRandomString(200);
    // The same seed would repeat the text if it came from Random. With 63 possible characters in
    // 200 places, an equal result by chance is out of the question.
    Random::Seed(1);
    EXPECT_NE(CommonUtils::GetRandomString(200), first);
    EXPECT_THAT(first, testing::MatchesRegex("[a-zA-Z0-9_]{200}"));
    EXPECT_THAT(CommonUtils::ComputeSha256Hash("abc"), testing::StartsWith("ba7816bf"));
}

TEST_F(UtilitiesTest, TagsListsAndTexts) {
    // Spaces are ignored in the tags of the second argument but not in the first, as the next
    // check shows, and part of a tag doesn't match.
    EXPECT_TRUE(CommonUtils::CheckTags(List<std::string>{"RoadCrew", "Tank"}, {"Road Crew", "Tank"}));
    EXPECT_FALSE(CommonUtils::CheckTags("Road Crew", {"RoadCrew"}));
    EXPECT_FALSE(CommonUtils::CheckTags("Road", {"Road Crew"}));
    // Each of these letters takes two bytes in UTF-8, so changing the first byte alone wouldn't
    // do.
    EXPECT_EQ(CommonUtils::FirstCharToUpper("яб"), "Яб");

    List<int> numbers{1, 2, 3, 4};
    Shuffle(numbers);
    ShuffleList(numbers);
    int sum = 0;
    while (!numbers.empty()) sum += RemoveRandom(numbers);
    // 1 + 2 + 3 + 4: neither the shuffles nor the removals lose or repeat an item.
    EXPECT_EQ(sum, 10);
    EXPECT_THROW(RandomItem(numbers), GameError);

    // The sum enters as 10, so the first read computes 11 and the second reuses it, making 22;
    // computing twice would make 23.
    CachedValue<int> cached([&] { return ++sum; });
    EXPECT_EQ(cached.Get() + cached.Get(), 22);
    cached.Invalidate();
    EXPECT_EQ(cached.Get(), 12);
}

TEST_F(UtilitiesTest, ScrollingToAnItemNeverDividesByZero) {
    const auto view = Build(R"(<Rect size="100 200"><ScrollView/><Rect name="Content"/></Rect>)");
    const auto row = Build(R"(<Rect size="100"/>)");
    // Six rows are 600 high in a view of 200, leaving 400 to scroll; item 1 starts at 100, so the
    // position is 1 - 100 / 400 = 0.75. With none or two rows there is nothing to scroll, and the
    // answer is 1, the top.
    for (const auto& [rows, position] : {std::pair(0, 1.f), {2, 1.f}, {6, 0.75f}}) {
        CommonUtils::EnsureEnoughChildren(view->child(0), *row, rows, true);
        EXPECT_EQ(CommonUtils::GetScrollPosItemTop(*view->GetComponent<ScrollView>(), 1), position) << rows;
    }
    CommonUtils::SetStars(view->child(0), "2Rare");
    EXPECT_EQ(std::ranges::count_if(view->child(0).children(), &GameObject::activeSelf), 4);
}

TEST_F(UtilitiesTest, FadesRunInRealTimeButNotWhilePaused) {
    const auto image = Build(R"(<Rect><Image/></Rect>)")->GetComponent<Image>();
    image->SetAlpha(0.8f);
    // At four times the speed a fade on game time would be over after half a second; being half
    // done shows that it follows real time. A scale of zero still halts it.
    Time::SetScale(4);
    image->StartRoutine(CoroutineUtils::FadeOutGraphic(image, 1));
    Engine::RunFor(0.5);
    EXPECT_NEAR(image->alpha(), 0.4f, 0.02f);
    Time::SetScale(0);
    Engine::RunFor(2);
    EXPECT_NEAR(image->alpha(), 0.4f, 0.02f);
    Time::SetScale(1);
    Engine::RunFor(0.6);
    // Once finished, the fade puts the starting alpha back, so a caller who wants the graphic gone
    // has to hide it.
    EXPECT_EQ(image->alpha(), 0.8f);
}

TEST_F(UtilitiesTest, BlinksAndPopInsReturnToTheirScale) {
    const auto image = Build(R"(<Rect scale="2"><Image/></Rect>)")->GetComponent<Image>();
    bool finished = false;
    // The last argument is a wait before the 0.1 s animation: after 0.4 s the object is still held
    // at zero size. It must be done before the blink starts, which takes the scale of 2 as its
    // base and peaks at 2 × 1.5 = 3.
    image->StartRoutine(CoroutineUtils::AnimateWithCurve(&image->gameObject(), Curve(Ease::Linear), 0.1f, 0.5f));
    Engine::RunFor(0.4);
    EXPECT_EQ(image->transform().localScale(), Vec3(0, 0, 1));
    Engine::RunFor(0.4);
    image->StartRoutine(CoroutineUtils::BlinkGraphics(image, 1.5f, 1, [&] { finished = true; }));
    Engine::RunFor(0.5);
    EXPECT_NEAR(image->transform().localScale().x, 3, 0.05f);
    Engine::RunFor(0.6);
    EXPECT_EQ(image->transform().localScale(), Vec3(2, 2, 0));
    EXPECT_TRUE(finished);
}

TEST_F(UtilitiesTest, ACancelledTouchIsNoRelease) {
    std::string heard;
    Spawn<Image>(Build("<Rect/>"))
        ->StartRoutine(CoroutineUtils::ListenForPressReleasePair([&] { heard += 'p'; }, [&] { heard += 'r'; }));
    // The cancelled touch gives p alone and sets the listener waiting again. The second touch
    // completes the pair, and the third goes unheard because the routine has ended. The two frames
    // after each input let the routine notice it.
    for (const bool cancel : {true, false, false}) {
        InputFeed::PressPointer({1, 1});
        Engine::RunFrames(2);
        cancel ? InputFeed::CancelPointer() : InputFeed::ReleasePointer({1, 1});
        Engine::RunFrames(2);
    }
    EXPECT_EQ(heard, "ppr");
}

TEST_F(UtilitiesTest, APuppetThatIsAlreadyShownKeepsPlaying) {
    const auto view = Spawn<WorldSkeleton>();
    const SkeletonData& doll = *SkeletonData::Get("test/doll");
    // Asking for the same skin and animation again leaves the time at 0.5, whereas the change to
    // blue starts over at 0.
    for (const auto& [skin, time] : {std::pair("", 0.f), {"", 0.5f}, {"blue", 0.f}}) {
        SpineGVExtensions::SetSpineDataSkinAnim(*view, doll, skin, "swing", false);
        EXPECT_EQ(view->state().GetCurrent(0)->time(), time);
        view->Advance(0.5f);
    }
}

TEST_F(UtilitiesTest, QuadsCountFromTheTopAndFlagsFromTheBottom) {
    RenderTexture target(8, 8);
    Draw2D::BeginDrawToTexture(target, true);
    Draw2D::DrawQuad({0, 0, 0.5f, 0.5f}, Sprite::White());
    Draw2D::EndDrawToTexture();
    const Bitmap drawn = target.Read();
    // The quad covers the first four columns and rows, so with the vertical axis flipped this
    // check and the next would swap results.
    EXPECT_EQ(drawn.Get(1, 1), Colors::kWhite);
    EXPECT_EQ(drawn.Get(1, 6), Colors::kBlack);

    Texture texture(32, 32);
    TextureUtils::FlagTextureWithColor(texture, Colors::kRed);
    EXPECT_EQ(texture.GetPixel(19, 3), Colors::kRed);
    EXPECT_EQ(texture.GetPixel(20, 3), Colors::kClear);
}

TEST_F(UtilitiesTest, TheResourceLoaderFitsTheDeviceAndPreloads) {
    // Device and screen settings outlive the test, so both are copied here and put back at the
    // end. The checks in between use EXPECT, which lets the restoring lines run after a failure.
    const Device device = Device::current();
    const glm::ivec2 screen = Screen::size();
    Device::current().memoryMegabytes = 1029;
    // The size has to be set before the loader is spawned to be taken into account. 2400 shrinks
    // to 1920, a factor of 0.8, and 1080 becomes 864; the picture is still placed over the whole
    // 1080 by 2400 window.
    Screen::SetSize(1080, 2400);
    const auto loader = Spawn<ResourceLoader>();
    loader->StartRoutine(loader->LoadLoadingSceneAssets());
    EXPECT_EQ(loader->GetLoadedAsset("Textures/Loading/GWD_Logo"), nullptr);
    Engine::RunFrames(4);
    EXPECT_EQ(Screen::size(), Vec2(864, 1920));
    EXPECT_EQ(Screen::PlaceIn({1080, 2400}), (Rect{0, 0, 1080, 2400}));
    EXPECT_EQ(Sprite::textureLimit, 1);
    EXPECT_TRUE(loader->LoadingSceneAssetsLoaded());
    EXPECT_NE(loader->GetLoadedAsset("Textures/Loading/GWD_Logo"), nullptr);
    loader->UnloadLoadingSceneAssets();
    EXPECT_EQ(loader->GetLoadedAsset("Textures/Loading/GWD_Logo"), nullptr);
    Device::current() = device;
    Screen::SetSize(screen.x, screen.y);
}
