#pragma once

#include <future>

#include "engine/render/Sprite.h"

// The large textures that sprites share, so that they can be drawn together.
namespace Atlas {

// Pictures that are seen together share pages, so that a few calls draw them all.
enum class Surroundings { Interface, World };

// Where new pictures go from now on.
void SetSurroundings(Surroundings surroundings);
// Pages that have long been out of sight make room for others, so it has to know what each picture of the screen shows.
void BeginFrame();
void NoteDrawn(const Texture& page);

// A picture as a page takes it in.
struct Pixels {
    // Safe on any thread.
    explicit Pixels(const Bitmap& bitmap);

    std::vector<uint8_t> bytes;
    bool solid = true;
};

// Sets `region` to where the picture lies. When its page is needed for others, `region` is emptied again, so it has to
// stay where it is in memory. A picture too large to be worth sharing gets a page to itself.
void Add(Sprite::Region& region, const Bitmap& bitmap);
// The same for pixels of that size that another thread is still making. They are awaited when the page is next bound.
void Add(Sprite::Region& region, glm::ivec2 size, std::future<Pixels> pixels);
// Frees the world's pages. Whatever is still in sight is made again, so this is for moments when the screen is covered.
// A battle gets one large page, since each change between pages takes time and memory.
void RenewWorld(bool forBattle);

}  // namespace Atlas
