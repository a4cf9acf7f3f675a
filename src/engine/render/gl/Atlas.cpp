#include "engine/render/gl/Atlas.h"

#include <GLES3/gl3.h>

#include "engine/render/Texture.h"

namespace {

// The first page is made behind the loading screen. The later ones are small enough to be cleared within a frame.
const glm::ivec2 kFirstPageSize(2048, 2048);
const glm::ivec2 kLaterPageSize(1024, 512);
constexpr int kLargestSharedArea = 512 * 512;
// The edge is repeated around every picture, so that filtering never reaches a neighbour and tiles meet without seams.
constexpr int kAtlasMargin = 1;

// A texture filled in shelves, each holding pictures of about one height.
class AtlasPage : public Texture {
public:
    explicit AtlasPage(glm::ivec2 size) : Texture(WithoutPixels(), size.x, size.y) {}

    void Bind() const override {
        BindStorage();
        for (Arrival& arrival : std::exchange(arrivals, {})) {
            const Atlas::Pixels pixels = arrival.pixels.get();
            glTexSubImage2D(GL_TEXTURE_2D, 0, arrival.corner.x, arrival.corner.y, arrival.size.x, arrival.size.y,
                            GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
            if (pixels.solid) solidPictures.push_back(arrival.uv);
        }
    }

    bool IsSolid(const Rect& uv) const override { return solidPictures.Contains(uv); }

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

    Sprite::Region Place(glm::ivec2 corner, glm::ivec2 pictureSize, std::future<Atlas::Pixels> pixels) {
        const Vec2 low(corner + kAtlasMargin);
        const Rect uv = Rect::FromCorners(low / size(), (low + Vec2(pictureSize)) / size());
        arrivals.push_back({corner, pictureSize + 2 * kAtlasMargin, uv, std::move(pixels)});
        return {this, uv};
    }

private:
    struct Shelf {
        int y, height, used;
    };

    struct Arrival {
        glm::ivec2 corner;
        glm::ivec2 size;
        Rect uv;
        std::future<Atlas::Pixels> pixels;
    };

    std::vector<Shelf> shelves;
    mutable std::vector<Arrival> arrivals;
    mutable List<Rect> solidPictures;
};

}  // namespace

Atlas::Pixels::Pixels(const Bitmap& bitmap) : bytes(bitmap.ForUpload(kAtlasMargin)) {
    for (size_t alpha = 3; solid && alpha < bytes.size(); alpha += 4) solid = bytes[alpha] == 255;
}

Sprite::Region Atlas::Add(Bitmap bitmap) {
    const glm::ivec2 size(bitmap.width, bitmap.height);
    std::promise<Pixels> made;
    made.set_value(Pixels(bitmap));
    return Add(size, made.get_future());
}

Sprite::Region Atlas::Add(glm::ivec2 pictureSize, std::future<Pixels> pixels) {
    static std::list<AtlasPage> pages;
    const glm::ivec2 size = pictureSize + 2 * kAtlasMargin;
    for (AtlasPage& page : pages) {
        if (size.x * size.y > kLargestSharedArea) break;
        if (const auto corner = page.Reserve(size)) return page.Place(*corner, pictureSize, std::move(pixels));
    }
    const glm::ivec2 pageSize = pages.empty() ? kFirstPageSize : kLaterPageSize;
    const bool alone = size.x * size.y > kLargestSharedArea || size.x > pageSize.x || size.y > pageSize.y;
    AtlasPage& page = pages.emplace_back(alone ? size : pageSize);
    return page.Place(*page.Reserve(size), pictureSize, std::move(pixels));
}
