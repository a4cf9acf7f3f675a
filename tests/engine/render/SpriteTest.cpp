/*
 * Checks that pictures written as text or bytes turn into sprites and bitmaps with the right
 * pixels, and that faulty input is refused with a useful error. ProvideArt registers a sheet and
 * loads it, after which its pictures are found by id and drawn with Rasterise. The size tests
 * bypass sprites and hand encoded bytes straight to Bitmap::Decode.
 */
#include "engine/render/Sprite.h"

#include "engine/render/Png.h"
#include "engine/render/Texture.h"
#include "support/EngineTest.h"

namespace {

void ProvideArt(const std::string& file, std::string content) {
    Assets::Provide("art/tests/" + file, std::move(content));
    Sprite::LoadFile("art/tests/" + file);
}

// A whole picture without pixels, which the decoder fills in.
std::string BlankJpeg(uint16_t width, uint16_t height) {
    using namespace std::string_literals;
    // High byte first, so 4096 becomes the bytes 16 and 0.
    const auto twoBytes = [](uint16_t number) {
        return std::string{static_cast<char>(number >> 8), static_cast<char>(number)};
    };
    const std::string oneCode = "\1"s + std::string(16, '\0');
    // The s suffix keeps the zero bytes; a plain literal would end at the first one. Height is
    // written before width.
    return "\xff\xd8\xff\xdb\0\x43\0"s + std::string(64, '\1') + "\xff\xc4\0\x14\0"s + oneCode + "\xff\xc4\0\x14\x10"s +
           oneCode + "\xff\xc0\0\x0b\x08"s + twoBytes(height) + twoBytes(width) +
           "\1\1\x11\0\xff\xda\0\x08\1\1\0\0\x3f\0\0\0\xff\xd9"s;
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
    // The second block is moved by x and by its transform, 5 + 5, so red covers 0 to 10 and blue
    // 10 to 20. At scale 2, pixel 18 is unit 9 and pixel 38 is unit 19.
    const Sprite* pair = Sprite::Get("test_pair");
    EXPECT_EQ(Sprite::Get("tests/test_pair"), pair);
    EXPECT_EQ(pair->bounds(), (Rect{0, -10, 20, 10}));
    EXPECT_EQ(pair->border(), (Sprite::Border{1, 2, 3, 4}));
    EXPECT_EQ(pair->Rasterise(2).Get(18, 10), Colors::kRed);
    EXPECT_EQ(pair->Rasterise(2).Get(38, 10), Colors::kBlue);
    // The gradient is defined after the shape that uses it, so references must also resolve
    // forwards.
    EXPECT_NEAR(Sprite::Get("test_fade")->Rasterise().Get(50, 5).r, 0.5f, 0.05f);

    // Both replacements look at the original colours. Applied one after the other, red would turn
    // blue and then red again.
    const auto* swapped = ParseAs<const Sprite*>("test_pair #ff0000=#0000ff #0000ff=#ff0000");
    EXPECT_EQ(swapped->Rasterise().Get(2, 5), Colors::kBlue);
    EXPECT_EQ(swapped->Rasterise().Get(18, 5), Colors::kRed);
    EXPECT_EQ(ParseAs<const Sprite*>(ToText(swapped)), swapped);
    // A colour the picture lacks changes nothing, so the same sprite comes back, and such a pair
    // also makes no second variant beside a useful one.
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
    // The count rebuilds the id written in each row, so the rows must stay numbered from 0 in
    // order.
    for (int index = 0; const char* line : secondLines) {
        const std::string name = fmt::format("test_broken{}", index++);
        // Some faults may show only while drawing, so loading and rasterising are both inside the
        // checked call.
        const auto load = [&] {
            ProvideArt(name + ".svg", fmt::format("<sheet>\n{}\n</sheet>", line));
            Sprite::Get(name)->Rasterise();
        };
        EXPECT_THAT(load, testing::ThrowsMessage<DataError>(testing::HasSubstr(name + ".svg:2")));
    }
    EXPECT_EQ(Sprite::TryDecode("download", "\x89PNG but cut short"), nullptr);
    EXPECT_EQ(Texture::TryDecode("<html>Not found</html>"), nullptr);
}

TEST(SpriteTest, APictureThatClaimsToBeHugeIsNotUnpacked) {
    const auto png = [](int width) { return Png::Encode(Bitmap(width, 1)); };
    for (const std::string& fitting : {png(4096), BlankJpeg(4096, 8)}) EXPECT_EQ(Bitmap::Decode(fitting).width, 4096);
    // One pixel beyond 4096 is refused, in width or in height, although the encoded data is tiny.
    for (const std::string& huge : {png(4097), BlankJpeg(4097, 8), BlankJpeg(8, 4097), BlankJpeg(12000, 12000)})
        EXPECT_THROW(Bitmap::Decode(huge), GameError);
    // The decoder steps over a marker without a length, to the size that counts.
    const std::string hidden = BlankJpeg(12000, 12000).insert(2, "\xff\x01");
    EXPECT_THROW(Bitmap::Decode(hidden), GameError);
}

}  // namespace
