#pragma once

#include <future>

#include "engine/render/Sprite.h"

// The large textures that sprites share, so that they can be drawn together.
namespace Atlas {

// A picture as a page takes it in.
struct Pixels {
    // Safe on any thread.
    explicit Pixels(const Bitmap& bitmap);

    std::vector<uint8_t> bytes;
    bool solid = true;
};

// Uploads the pixels for good. A picture too large to be worth sharing gets a page to itself.
Sprite::Region Add(Bitmap bitmap);
// The same for pixels of that size that another thread is still making. They are awaited when the page is next bound.
Sprite::Region Add(glm::ivec2 size, std::future<Pixels> pixels);

}  // namespace Atlas
