#pragma once

#include <memory>

#include "engine/render/Texture.h"

namespace TextureUtils {

// A small texture of one colour.
std::shared_ptr<Texture> ReplaceTextureWithColor(Color col);
// Marks the texture with a small square every 16 pixels, so that it is recognised on the screen.
Texture& FlagTextureWithColor(Texture& texture, Color col);

}  // namespace TextureUtils
