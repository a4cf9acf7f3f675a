/*
 * Packs many pictures into a few large textures, the pages, with separate lists for the interface
 * and the world. Add finds room on a page of the current surroundings and fills in the region at
 * once, while the pixels arrive through a future that the page's Bind waits for. BeginFrame and
 * NoteDrawn keep count of how long a page has been out of sight, which decides what makes room.
 * Regions point at their page, so pages lie in a std::list, where they do not move, and are
 * cleared before they are destroyed.
 */
#include "engine/render/gl/Atlas.h"

#include <GLES3/gl3.h>

#include "engine/render/Texture.h"

namespace {

// The first page is made behind the loading screen. The later ones are small enough to be cleared within a frame.
const glm::ivec2 kFirstInterfacePageSize(2048, 2048);
const glm::ivec2 kBattlePageSize(2048, 2048);
const glm::ivec2 kLaterPageSize(1024, 512);
constexpr int kLargestSharedArea = 512 * 512;
// What the later pages may take before those that are out of sight make room.
constexpr int64_t kLaterPixels = 2 * 1024 * 1024;
constexpr int64_t kFramesUntilOutOfSight = 120;
// The edge is repeated around every picture, so that filtering never reaches a neighbour and tiles meet without seams.
constexpr int kAtlasMargin = 1;

glm::ivec2 firstWorldPageSize = kLaterPageSize;

// Counts the pictures of the screen.
int64_t screenFrame = 0;

// A texture filled in shelves, each holding pictures of about one height.
class AtlasPage : public Texture {
public:
    // Has no copy of its pixels in memory, which is why Bind is overridden to upload the arrivals
    // instead.
    explicit AtlasPage(glm::ivec2 size) : Texture(WithoutPixels(), size.x, size.y) {}

    void Bind() const override {
        BindStorage();
        // Takes the list away first, as a future can be read only once.
        for (Arrival& arrival : std::exchange(arrivals, {})) {
            // Waits if a worker is still busy, so the page is not drawn with a picture missing.
            const Atlas::Pixels pixels = arrival.pixels.get();
            glTexSubImage2D(GL_TEXTURE_2D, 0, arrival.corner.x, arrival.corner.y, arrival.size.x, arrival.size.y,
                            GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
            if (pixels.solid) solidPictures.push_back(arrival.uv);
        }
    }

    // Compares exactly, so it answers for a whole picture's own uv, and says no until that picture
    // is uploaded.
    bool IsSolid(const Rect& uv) const override { return solidPictures.Contains(uv); }

    std::optional<glm::ivec2> Reserve(glm::ivec2 size) {
        // A picture 30 high goes on shelves from 30 to 40 high, so that little height is wasted.
        if (const auto corner = ReserveOnShelf(size, size.y * 4 / 3)) return corner;
        const int y = shelves.empty() ? 0 : shelves.back().y + shelves.back().height;
        // Once no more shelves fit, the gaps on taller ones are filled too.
        if (y + size.y > height() || size.x > width()) return ReserveOnShelf(size, height());
        shelves.push_back({y, size.y, size.x});
        return glm::ivec2(0, y);
    }

    void Place(Sprite::Region& region, glm::ivec2 corner, glm::ivec2 pictureSize, std::future<Atlas::Pixels> pixels) {
        // The margin is reserved but lies outside the uv: a 30 x 20 picture at corner (0, 0) takes
        // 32 x 22 pixels, and its uv spans (1, 1) to (31, 21), divided by the page size.
        const Vec2 low(corner + kAtlasMargin);
        const Rect uv = Rect::FromCorners(low / size(), (low + Vec2(pictureSize)) / size());
        arrivals.push_back({corner, pictureSize + 2 * kAtlasMargin, uv, std::move(pixels)});
        region = {this, uv};
        // Kept so that Clear can empty the region, which therefore has to stay at this address
        // while the page holds it.
        regions.push_back(&region);
    }

    // The pictures are made again when they are next drawn.
    void Clear() {
        for (Sprite::Region* region : std::exchange(regions, {})) *region = {};
        shelves.clear();
        // Work still under way runs to its end, and its result is dropped.
        arrivals.clear();
        solidPictures.clear();
        NoteChange();
    }

    void NoteDrawn() { lastDrawn = screenFrame; }
    int64_t framesSinceDrawn() const { return screenFrame - lastDrawn; }
    int64_t area() const { return int64_t{width()} * height(); }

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

    std::optional<glm::ivec2> ReserveOnShelf(glm::ivec2 size, int tallest) {
        for (Shelf& shelf : shelves) {
            if (size.y > shelf.height || shelf.height > tallest || shelf.used + size.x > width()) continue;
            shelf.used += size.x;
            return glm::ivec2(shelf.used - size.x, shelf.y);
        }
        return std::nullopt;
    }

    // A new page counts as just drawn, so it is not the first to go.
    int64_t lastDrawn = screenFrame;
    std::vector<Shelf> shelves;
    std::vector<Sprite::Region*> regions;
    mutable std::vector<Arrival> arrivals;
    mutable List<Rect> solidPictures;
};

using Pages = std::list<AtlasPage>;

Atlas::Surroundings surroundingsNow = Atlas::Surroundings::Interface;

Pages& PagesOf(Atlas::Surroundings surroundings) {
    static std::array<Pages, 2> pages;
    return pages[static_cast<size_t>(surroundings)];
}

// The first page holds the letters and what every screen shows, and stays.
void MakeRoomAmongLaterPages(Pages& pages) {
    int64_t pixels = 0;
    for (auto page = std::next(pages.begin()); page != pages.end(); ++page) pixels += page->area();
    // Four pages of 1024 x 512 reach the limit exactly and stay; a fifth exceeds it.
    while (pixels > kLaterPixels) {
        // The comparison is reversed, so the smallest element is the page unseen for the most
        // frames.
        const auto longestUnseen = std::min_element(
            std::next(pages.begin()), pages.end(),
            [](const AtlasPage& a, const AtlasPage& b) { return a.framesSinceDrawn() > b.framesSinceDrawn(); });
        // If even this page was in sight lately, so were the others, and the limit is exceeded
        // rather than a visible picture lost.
        if (longestUnseen->framesSinceDrawn() < kFramesUntilOutOfSight) return;
        pixels -= longestUnseen->area();
        longestUnseen->Clear();
        pages.erase(longestUnseen);
    }
}

}  // namespace

void Atlas::SetSurroundings(Surroundings surroundings) {
    surroundingsNow = surroundings;
}

void Atlas::BeginFrame() {
    ++screenFrame;
}

void Atlas::NoteDrawn(const Texture& texture) {
    for (const Surroundings surroundings : {Surroundings::Interface, Surroundings::World}) {
        for (AtlasPage& page : PagesOf(surroundings)) {
            if (&page == &texture) page.NoteDrawn();
        }
    }
}

Atlas::Pixels::Pixels(const Bitmap& bitmap) : bytes(bitmap.ForUpload(kAtlasMargin)) {
    // Looks at every fourth byte, the alpha, and stops at the first that is not opaque.
    for (size_t alpha = 3; solid && alpha < bytes.size(); alpha += 4) solid = bytes[alpha] == 255;
}

void Atlas::Add(Sprite::Region& region, const Bitmap& bitmap) {
    std::promise<Pixels> made;
    // Already fulfilled, so ready pixels take the same way as those from a worker.
    made.set_value(Pixels(bitmap));
    Add(region, {bitmap.width, bitmap.height}, made.get_future());
}

void Atlas::Add(Sprite::Region& region, glm::ivec2 pictureSize, std::future<Pixels> pixels) {
    Pages& pages = PagesOf(surroundingsNow);
    if (pages.empty()) {
        pages.emplace_back(surroundingsNow == Surroundings::World ? firstWorldPageSize : kFirstInterfacePageSize);
    }
    const glm::ivec2 size = pictureSize + 2 * kAtlasMargin;
    // With margins, a 510 x 510 picture just fits the limit. A 600 x 600 one gets a page of its
    // own.
    const bool isShared = size.x * size.y <= kLargestSharedArea;
    for (AtlasPage& page : pages) {
        if (!isShared) break;
        if (const auto corner = page.Reserve(size)) return page.Place(region, *corner, pictureSize, std::move(pixels));
    }
    // Comes before the new page is added, so that one is neither counted nor removed.
    MakeRoomAmongLaterPages(pages);
    // A long thin picture may be small in area and still not fit: 100 x 600 needs 602 rows of a
    // page that has 512, so its page is made to measure.
    const bool fits = isShared && size.x <= kLaterPageSize.x && size.y <= kLaterPageSize.y;
    AtlasPage& page = pages.emplace_back(fits ? kLaterPageSize : size);
    // The page is empty and at least this large, so Reserve cannot come back without a corner.
    page.Place(region, *page.Reserve(size), pictureSize, std::move(pixels));
}

void Atlas::RenewWorld(bool forBattle) {
    Pages& pages = PagesOf(Surroundings::World);
    // Regions have to be emptied while their pages exist, or sprites would go on pointing at
    // destroyed textures. The new size applies when the next world picture is added.
    for (AtlasPage& page : pages) page.Clear();
    pages.clear();
    firstWorldPageSize = forBattle ? kBattlePageSize : kLaterPageSize;
}
