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

bool HasNoHoles(const Bitmap& bitmap) {
    for (size_t alpha = 3; alpha < bitmap.rgba.size(); alpha += 4) {
        if (bitmap.rgba[alpha] != 255) return false;
    }
    return true;
}

// A texture filled in shelves, each holding pictures of about one height.
class AtlasPage : public Texture {
public:
    explicit AtlasPage(glm::ivec2 size) : Texture(WithoutPixels(), size.x, size.y) {}

    void Bind() const override {
        BindStorage();
        for (Arrival& arrival : std::exchange(arrivals, {})) {
            const Bitmap bitmap = arrival.pixels.get();
            Upload(bitmap, arrival.corner);
            if (HasNoHoles(bitmap)) solidPictures.push_back(arrival.uv);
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

    Sprite::Region Place(glm::ivec2 corner, glm::ivec2 pictureSize, std::future<Bitmap> pixels) {
        const Vec2 low(corner + kAtlasMargin);
        const Rect uv = Rect::FromCorners(low / size(), (low + Vec2(pictureSize)) / size());
        arrivals.push_back({corner, uv, std::move(pixels)});
        return {this, uv};
    }

private:
    struct Shelf {
        int y, height, used;
    };

    struct Arrival {
        glm::ivec2 corner;
        Rect uv;
        std::future<Bitmap> pixels;
    };

    static void Upload(const Bitmap& bitmap, glm::ivec2 corner) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, bitmap.width + 2 * kAtlasMargin,
                        bitmap.height + 2 * kAtlasMargin, GL_RGBA, GL_UNSIGNED_BYTE,
                        bitmap.ForUpload(kAtlasMargin).data());
    }

    std::vector<Shelf> shelves;
    mutable std::vector<Arrival> arrivals;
    mutable List<Rect> solidPictures;
};

}  // namespace

Sprite::Region Atlas::Add(Bitmap bitmap) {
    const glm::ivec2 size(bitmap.width, bitmap.height);
    std::promise<Bitmap> made;
    made.set_value(std::move(bitmap));
    return Add(size, made.get_future());
}

Sprite::Region Atlas::Add(glm::ivec2 pictureSize, std::future<Bitmap> pixels) {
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
