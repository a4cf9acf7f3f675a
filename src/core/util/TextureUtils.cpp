/*
 * Makes plain one-colour textures and stamps marks into existing ones; the marking changes its
 * argument in place and returns the same object.
 */
#include "core/util/TextureUtils.h"

namespace {

constexpr int kSwatchSide = 4;
constexpr int kSwatchSpacing = 16;

}  // namespace

std::shared_ptr<Texture> TextureUtils::ReplaceTextureWithColor(Color col) {
    return std::make_shared<Texture>(kSwatchSide, kSwatchSide, col);
}

Texture& TextureUtils::FlagTextureWithColor(Texture& texture, Color col) {
    for (int y = 0; y < texture.height(); ++y) {
        for (int x = 0; x < texture.width(); ++x) {
            // Both remainders must be below 4: pixel (18, 3) is painted, as 18 % 16 is 2, but (20,
            // 3) is not.
            if (x % kSwatchSpacing < kSwatchSide && y % kSwatchSpacing < kSwatchSide) texture.SetPixel(x, y, col);
        }
    }
    return texture;
}
