/*
 * Draws skeletons inside SVG pictures and samples single pixels to see which pieces appear, where
 * and in which colour.
 */
#include "SkeletonFixture.h"

using PuppetDrawingTest = SkeletonFixture;

TEST_F(PuppetDrawingTest, APictureShowsTheSkinnedPiecesWhereTheyStand) {
    Assets::Provide("art/test/doll_portraits.svg", R"(<sheet>
      <svg id="doll_whole" viewBox="-32 -32 64 160"><puppet skeleton="test/doll" skin="blue" origin="head"/></svg>
      <svg id="doll_face" viewBox="-32 -32 64 160"><puppet skeleton="test/doll" origin="head" only="head"/></svg>
      <svg id="doll_lost" viewBox="0 0 8 8"><puppet skeleton="test/doll" pose="unknown"/></svg>
    </sheet>)");
    Sprite::LoadFile("art/test/doll_portraits.svg");
    const Bitmap whole = Sprite::Get("doll_whole")->Rasterise(), face = Sprite::Get("doll_face")->Rasterise();

    // With the head as origin, it lands 32 pixels from the left and top. The body hangs 3 units
    // lower at 32 pixels each, at row 128, and row 80 falls between the two pieces.
    constexpr int kMiddle = 32, kHeadRow = 32, kGapRow = 80, kBodyRow = 128;
    EXPECT_EQ(whole.Get(kMiddle, kHeadRow), (Color{0, 0, 1, 1}));
    EXPECT_EQ(whole.Get(kMiddle, kGapRow).a, 0);
    EXPECT_EQ(whole.Get(kMiddle, kBodyRow).a, 1);
    EXPECT_EQ(face.Get(kMiddle, kHeadRow), (Color{1, 0, 0, 1}));
    EXPECT_EQ(face.Get(kMiddle, kBodyRow).a, 0);
    EXPECT_THROW(Sprite::Get("doll_lost")->Rasterise(), GameError);
}
