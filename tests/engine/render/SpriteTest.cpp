#include "engine/render/Sprite.h"

#include "engine/render/Texture.h"
#include "support/EngineTest.h"

namespace {

void ProvideArt(const std::string& file, std::string content) {
    Assets::Provide("art/tests/" + file, std::move(content));
    Sprite::LoadFile("art/tests/" + file);
}

TEST(SpriteTest, ReadsASheetWithSharedShapesAndRecoloursIt) {
    ProvideArt("sheet.svg", R"svg(<sheet>
        <defs><rect id="block" width="10" height="10"/></defs>
        <svg id="test_pair" width="20" height="10" data-border="1 2 3 4" data-pivot="0 1">
          <use href="#block" fill="#FF0000"/><use href="#block" x="5" transform="translate(5 0)" fill="#0000ff"/>
        </svg>
        <svg id="test_fade" width="100" height="10">
          <rect width="100" height="10" fill="url(#fade)"/>
          <linearGradient id="fade" x2="1"><stop offset="0" stop-color="#000000"/>
            <stop offset="1" stop-color="#ffffff"/></linearGradient>
        </svg></sheet>)svg");
    const Sprite* pair = Sprite::Get("test_pair");
    EXPECT_EQ(Sprite::Get("tests/test_pair"), pair);
    EXPECT_EQ(pair->bounds(), (Rect{0, -10, 20, 10}));
    EXPECT_EQ(pair->border(), (Sprite::Border{1, 2, 3, 4}));
    EXPECT_EQ(pair->Rasterise(2).Get(18, 10), Colors::kRed);
    EXPECT_EQ(pair->Rasterise(2).Get(38, 10), Colors::kBlue);
    EXPECT_NEAR(Sprite::Get("test_fade")->Rasterise().Get(50, 5).r, 0.5f, 0.05f);

    const auto* swapped = ParseAs<const Sprite*>("test_pair #ff0000=#0000ff #0000ff=#ff0000");
    EXPECT_EQ(swapped->Rasterise().Get(2, 5), Colors::kBlue);
    EXPECT_EQ(swapped->Rasterise().Get(18, 5), Colors::kRed);
    EXPECT_EQ(ParseAs<const Sprite*>(ToText(swapped)), swapped);
    EXPECT_EQ(pair->Recolored({{"#123456", "#ffffff"}}), pair);
    EXPECT_EQ(pair->Recolored({{"#123456", "#ffffff"}, {"#ff0000", "#00ff00"}}),
              pair->Recolored({{"#ff0000", "#00ff00"}}));
}

TEST(SpriteTest, ABrokenPictureNamesItsFileAndLine) {
    const char* const secondLines[] = {
        R"(<svg id="test_broken0" width="4" height="4"><use href="#nowhere"/></svg>)",
        R"(<svg id="test_broken1" width="4" height="4"><text/></svg>)",
        R"(<svg id="test_broken2" width="4" height="4"><g id="g"><use href="#g"/></g></svg>)",
        R"(<svg id="test_broken3" width="4"/>)",
        R"(<svg id="test_broken4" width="4" height="4"/><svg id="test_broken4" width="4" height="4"/>)",
        R"(<svg id="test_broken5" width=4/>)",
    };
    for (int index = 0; const char* line : secondLines) {
        const std::string name = fmt::format("test_broken{}", index++);
        const auto load = [&] {
            ProvideArt(name + ".svg", fmt::format("<sheet>\n{}\n</sheet>", line));
            Sprite::Get(name)->Rasterise();
        };
        EXPECT_THAT(load, testing::ThrowsMessage<DataError>(testing::HasSubstr(name + ".svg:2")));
    }
    EXPECT_EQ(Sprite::TryDecode("download", "\x89PNG but cut short"), nullptr);
    EXPECT_EQ(Texture::TryDecode("<html>Not found</html>"), nullptr);
}

}  // namespace
