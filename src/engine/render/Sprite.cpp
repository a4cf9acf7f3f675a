/*
 * Gives a picture its pixels at about the resolution the screen needs, and makes its recoloured
 * variants. Lookups go to SpriteLibrary, which stores the sprites. RegionFor picks a level and
 * returns its place in the atlas; when that is empty, an SVG is rasterised by a worker, while a
 * bitmap is halved at once. Regions, the repeating texture and the variants are caches that const
 * methods change without a lock, so these calls belong on one thread.
 */
#include "engine/render/Sprite.h"

#include "engine/base/Strings.h"
#include "engine/render/Texture.h"
#include "engine/render/art/SpriteLibrary.h"
#include "engine/render/art/SvgImage.h"
#include "engine/render/gl/Atlas.h"
#include "engine/routines/Workers.h"

namespace {

// A level may be stretched this much before the next finer one is made.
constexpr float kToleratedStretch = 1.1f;
constexpr Color kBrokenPictureColor{1, 0, 1, 1};

// Each pair begins with a space, so the key can directly follow a name in the form ParseText
// reads: " #ff0000=#00ff00".
std::string ColorMapKey(const Sprite::ColorMap& colors) {
    std::string key;
    for (const auto& [from, to] : colors) key += fmt::format(" {}={}", from, to);
    return key;
}

// Rounds up, with at least one pixel a side: 10.2 x 0.3 units at scale 1 become 11 x 1.
glm::ivec2 RasterSize(Vec2 size, float scale) {
    return glm::ceil(glm::max(size * scale, Vec2(1)));
}

// A screen's new pictures are made side by side while the rest of it is batched, and all are in time for the frame.
void RasteriseIntoAtlas(Sprite::Region& region, const std::string& name, SvgImage image, glm::ivec2 size) {
    // A packaged_task cannot be copied; behind a shared pointer, the lambda that holds it can.
    const auto task = std::make_shared<std::packaged_task<Atlas::Pixels()>>([name, image = std::move(image), size] {
        try {
            return Atlas::Pixels(image.Rasterise(size.x, size.y));
        } catch (const GameError& error) {
            // An exception left to the task would come out of the future when the page is bound.
            // It is reported on the main thread instead, and the mark has the full size because
            // that much room is already reserved.
            Workers::PostToMainThread([name, error] { Errors::Guard(name, [&] { throw error; }); });
            return Atlas::Pixels(Bitmap(size.x, size.y, kBrokenPictureColor));
        }
    });
    Atlas::Add(region, size, task->get_future());
    Workers::Submit([task] { (*task)(); });
}

}  // namespace

const Sprite* Sprite::Find(std::string_view name) {
    return SpriteLibrary::instance().Find(name);
}

const Sprite* Sprite::Get(std::string_view name) {
    if (const Sprite* sprite = Find(name)) return sprite;
    throw GameError(fmt::format("there is no picture \"{}\"", name));
}

List<const Sprite*> Sprite::All() {
    return SpriteLibrary::instance().art();
}

void Sprite::LoadFile(std::string_view assetPath) {
    SpriteLibrary::instance().LoadFile(assetPath);
}

const Sprite* Sprite::FromBitmap(std::string name, Bitmap bitmap, Vec2 pivot) {
    return SpriteLibrary::instance().AddBitmap(std::move(name), std::move(bitmap), pivot);
}

const Sprite* Sprite::TryDecode(std::string name, std::string_view bytes) {
    try {
        return FromBitmap(std::move(name), Bitmap::Decode(bytes));
    } catch (const GameError&) {
        return nullptr;
    }
}

const Sprite* Sprite::White() {
    static const Sprite* white = FromBitmap("", Bitmap(1, 1, Colors::kWhite));
    return white;
}

const Sprite* Sprite::Recolored(const ColorMap& colors) const {
    if (!loadSvg || colors.empty()) return this;
    const std::string key = ColorMapKey(colors);
    // A null entry records that this map changes nothing, which spares loading and searching the
    // drawing again.
    if (const auto* known = variants.Find(key)) return *known ? known->get() : this;

    // Maps that differ only in colours that the picture lacks share one variant, and so one place in the atlas.
    SvgImage image = loadSvg();
    ColorMap used;
    for (const auto& [from, to] : colors) {
        // Each colour is tried alone on a fresh copy, so that what one change writes is not
        // mistaken for a colour the picture had.
        if (SvgImage(image).Recolor({{from, to}})) used[from] = to;
    }
    if (used.size() < colors.size()) {
        // Goes only one call deeper, since every colour in the smaller map is known to be there.
        // That call has also stored the variant that the next line looks up.
        const Sprite* same = Recolored(used);
        std::shared_ptr<Sprite> shared = same == this ? nullptr : variants[ColorMapKey(used)];
        variants[key] = std::move(shared);
        return same;
    }

    image.Recolor(colors);
    std::shared_ptr<Sprite>& variant = variants[key];
    variant = std::make_shared<Sprite>(*this);
    variant->recoloring += key;
    variant->loadSvg = [image = std::move(image)] { return image; };
    // The copy brought along the original's caches. Kept, they would show the variant in the old
    // colours.
    variant->regions = {};
    variant->texture_.reset();
    variant->variants.clear();
    return variant.get();
}

SvgImage Sprite::Drawing() const {
    if (!loadSvg) throw GameError(fmt::format("the picture \"{}\" is no SVG", name_));
    return loadSvg();
}

Bitmap Sprite::Rasterise(float scale) const {
    if (loadSvg) {
        const glm::ivec2 pixels = RasterSize(size_, scale);
        return loadSvg().Rasterise(pixels.x, pixels.y);
    }
    Bitmap bitmap = loadBitmap();
    // At 0.25 the bitmap is halved twice, at 0.3 once, and above 0.5 not at all, so it is never
    // coarser than asked unless it is down to one pixel.
    for (; scale <= 0.5f && bitmap.width * bitmap.height > 1; scale *= 2) bitmap = bitmap.Halved();
    return bitmap;
}

Bitmap Sprite::RasteriseOrMark(float scale) const {
    Bitmap bitmap(1, 1, kBrokenPictureColor);
    Errors::Guard(name_, [&] { bitmap = Rasterise(scale); });
    return bitmap;
}

const Texture* Sprite::texture() const {
    if (texture_) return texture_.get();
    // At most one pixel to the unit: a finest scale of 4 is cut to 1, one of 0.5 stays.
    const auto copy = std::make_shared<Texture>(RasteriseOrMark(std::min(finestScale, 1.f)));
    copy->SetRepeating(true);
    texture_ = copy;
    return texture_.get();
}

const Sprite::Region& Sprite::RegionFor(float pixelsPerUnit) const {
    int level = 0;
    float scale = finestScale;
    const int firstLevel = loadSvg ? textureLimit : 0;
    // With a finest scale of 4 and 1.05 pixels wanted, 2 and then 1 are accepted, as 1 * 1.1 still
    // covers 1.05; 0.5 is not, so level 2 is used. The texture limit forces the first steps
    // whatever is wanted, but the last level is never passed.
    for (; level + 1 < kLevels && (level < firstLevel || scale / 2 * kToleratedStretch >= pixelsPerUnit); ++level) {
        scale /= 2;
    }
    // The atlas page keeps this address to empty the region later, so a sprite must not move once
    // it has been drawn.
    Region& region = regions[level];
    if (region.texture) return region;
    if (loadSvg) {
        Errors::Guard(name_, [&] { RasteriseIntoAtlas(region, name_, loadSvg(), RasterSize(size_, scale)); });
    } else {
        Atlas::Add(region, RasteriseOrMark(scale));
    }
    // Still empty if the drawing could not even be loaded. The mark ensures that callers get a
    // texture.
    if (!region.texture) Atlas::Add(region, Bitmap(1, 1, kBrokenPictureColor));
    return region;
}

void ParseText(std::string_view text, const Sprite*& out) {
    // Without a '#' the whole text is the name and the map stays empty.
    const size_t mapStart = std::min(text.find('#'), text.size());
    const std::string_view name = Strings::Trim(text.substr(0, mapStart));
    Sprite::ColorMap colors;
    for (const std::string_view pair : Strings::Words(text.substr(mapStart))) {
        const List<std::string> sides = Strings::Split(pair, "=");
        if (sides.size() != 2 || !Color::TryParse(sides[0]) || !Color::TryParse(sides[1])) {
            Strings::ThrowNotA("change of colour like #ff0000=#00ff00", pair);
        }
        colors[sides[0]] = sides[1];
    }
    out = text.empty() ? nullptr : Sprite::Get(name)->Recolored(colors);
}

std::string ToText(const Sprite* sprite) {
    return sprite ? sprite->name() + sprite->recoloring : "";
}
