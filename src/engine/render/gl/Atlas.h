#pragma once

#include "engine/render/Sprite.h"

// The large textures that sprites share, so that they can be drawn together.
namespace Atlas {

// Uploads the pixels for good. A picture too large to be worth sharing gets a page to itself.
Sprite::Region Add(const Bitmap& bitmap);

}  // namespace Atlas
