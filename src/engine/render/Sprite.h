#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/List.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/render/Bitmap.h"

class Texture;
struct SvgImage;

// A named picture, held everywhere as `const Sprite*`. Sprites live as long as the program. Their measures are known
// at once, but their pixels are only made when first drawn, at about the size they have on the screen.
class Sprite {
public:
    // Colours as they are written in the SVG, "#rrggbb", and what each becomes.
    using ColorMap = OrderedMap<std::string, std::string>;

    // The parts of a nine-sliced picture that keep their size.
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;

        bool operator==(const Border&) const = default;
    };

    // Where the pixels lie on the graphics card. `uv` maps the sprite's lower left to its upper right corner.
    struct Region {
        const Texture* texture = nullptr;
        Rect uv;
    };

    // By bare name or by path under assets/art, without extension. Find gives null for an unknown name; Get throws.
    static const Sprite* Find(std::string_view name);
    static const Sprite* Get(std::string_view name);
    // Every sprite under assets/art, ordered by file.
    static List<const Sprite*> All();
    // Reads a picture or sheet that was given to Assets::Provide after the art folder was first searched.
    static void LoadFile(std::string_view assetPath);

    // For glyphs, emoji and the like. It shares the atlas, and is not found by its name.
    static const Sprite* FromBitmap(std::string name, Bitmap bitmap, Vec2 pivot = {0.5f, 0.5f});
    // From a PNG or JPEG file's bytes; null when they are neither.
    static const Sprite* TryDecode(std::string name, std::string_view bytes);
    // A plain white square.
    static const Sprite* White();

    // How many of their finest resolutions the drawings go without, to save memory.
    static inline int textureLimit = 0;

    const std::string& name() const { return name_; }
    // Its folder under assets/art, and its name.
    const std::string& path() const { return path_; }
    // The file it comes from, if any, beginning with "assets/art/".
    const std::string& file() const { return file_; }
    // In the picture's own units.
    Vec2 size() const { return size_; }
    // From (0, 0) at the lower left to (1, 1).
    Vec2 pivot() const { return pivot_; }
    // Its rectangle with the pivot at the origin.
    Rect bounds() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
    const Border& border() const { return border_; }
    bool hasBorder() const { return border_ != Border(); }

    // The same picture in other colours; equal maps give the same sprite. A sprite that is no SVG, or has none of
    // the colours, gives itself.
    const Sprite* Recolored(const ColorMap& colors) const;

    // Its shapes, to be drawn into another picture. Throws for a sprite that is no SVG.
    SvgImage Drawing() const;
    // Its pixels at `scale` to the unit; a bitmap can only be halved. Throws for a broken picture.
    Bitmap Rasterise(float scale = 1) const;
    // A repeating copy outside the atlas, for meshes and pictures whose uv leaves 0..1.
    const Texture* texture() const;
    // Its place in the atlas, sharp enough to cover `pixelsPerUnit` screen pixels with one unit.
    const Region& RegionFor(float pixelsPerUnit) const;

private:
    friend class SpriteLibrary;
    friend class Texture;
    friend std::string ToText(const Sprite* sprite);

    // Each level has half the resolution of the one before.
    static constexpr int kLevels = 7;

    // Reports a broken picture and gives a mark in its place, so that the frame goes on.
    Bitmap RasteriseOrMark(float scale) const;

    std::string name_;
    std::string path_;
    std::string file_;
    // The colour map that made this variant, as ParseText reads it.
    std::string recoloring;
    Vec2 size_;
    Vec2 pivot_{0.5f, 0.5f};
    Border border_;
    // Pixels to the unit at level 0.
    float finestScale = 1;
    // One of these two is set.
    std::function<SvgImage()> loadSvg;
    std::function<Bitmap()> loadBitmap;
    mutable std::array<Region, kLevels> regions;
    mutable std::shared_ptr<const Texture> texture_;
    mutable OrderedMap<std::string, std::shared_ptr<Sprite>> variants;
};

// Empty text is no sprite, and an unknown name throws. "shirt #ff0000=#3fa7ff #aa0000=#2a70b0" recolours.
void ParseText(std::string_view text, const Sprite*& out);
std::string ToText(const Sprite* sprite);
