#include "engine/render/gl/Atlas.h"

#include <GLES3/gl3.h>

#include "engine/render/Texture.h"

namespace {

constexpr int kPageSide = 2048;
constexpr int kLargestSharedArea = 512 * 512;
// The edge is repeated around every picture, so that filtering never reaches a neighbour and tiles meet without seams.
constexpr int kAtlasMargin = 1;

// A texture filled in shelves, each holding pictures of about one height.
class AtlasPage : public Texture {
public:
    explicit AtlasPage(glm::ivec2 size) : Texture(WithoutPixels(), size.x, size.y) {}

    void Bind() const override { BindStorage(); }

    std::optional<glm::ivec2> Reserve(glm::ivec2 size) {
        for (Shelf& shelf : shelves) {
            const bool snug = size.y <= shelf.height && size.y * 4 >= shelf.height * 3;
            if (!snug || shelf.used + size.x > width()) continue;
            shelf.used += size.x;
            return glm::ivec2(shelf.used - size.x, shelf.y);
        }
        const int y = shelves.empty() ? 0 : shelves.back().y + shelves.back().height;
        if (y + size.y > height() || size.x > width()) return std::nullopt;
        shelves.push_back({y, size.y, size.x});
        return glm::ivec2(0, y);
    }

    Sprite::Region Upload(const Bitmap& bitmap, glm::ivec2 corner) const {
        Bind();
        glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, bitmap.width + 2 * kAtlasMargin,
                        bitmap.height + 2 * kAtlasMargin, GL_RGBA, GL_UNSIGNED_BYTE,
                        bitmap.ForUpload(kAtlasMargin).data());
        const Vec2 low(corner + kAtlasMargin);
        return {this, Rect::FromCorners(low / size(), (low + Vec2(bitmap.width, bitmap.height)) / size())};
    }

private:
    struct Shelf {
        int y, height, used;
    };

    std::vector<Shelf> shelves;
};

}  // namespace

Sprite::Region Atlas::Add(const Bitmap& bitmap) {
    static std::list<AtlasPage> pages;
    const glm::ivec2 size = glm::ivec2(bitmap.width, bitmap.height) + 2 * kAtlasMargin;
    for (AtlasPage& page : pages) {
        if (size.x * size.y > kLargestSharedArea) break;
        if (const auto corner = page.Reserve(size)) return page.Upload(bitmap, *corner);
    }
    const bool alone = size.x * size.y > kLargestSharedArea || std::max(size.x, size.y) > kPageSide;
    AtlasPage& page = pages.emplace_back(alone ? size : glm::ivec2(kPageSide));
    return page.Upload(bitmap, *page.Reserve(size));
}
