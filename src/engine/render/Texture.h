#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/render/Bitmap.h"

class Sprite;

// A picture that stands alone, outside the atlas, so that it can repeat, be rewritten or be drawn into. Its pixels and
// its uv both count from the lower left corner. Nothing reaches the graphics card before it is first drawn.
class Texture {
public:
    Texture(int width, int height, Color fill = Colors::kClear);
    explicit Texture(Bitmap bitmap);
    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // From a PNG or JPEG file's bytes; null when they are neither.
    static std::shared_ptr<Texture> TryDecode(std::string_view bytes);

    int width() const { return width_; }
    int height() const { return height_; }
    Vec2 size() const { return {width_, height_}; }

    Color GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Color color);
    void SetRepeating(bool repeating);
    // Whether neighbouring pixels are blended when it is stretched; on at first.
    void SetSmooth(bool smooth);

    // The whole texture as a sprite, valid for as long as the texture is.
    const Sprite* sprite() const;

    // Makes it the current OpenGL texture, uploading what has changed.
    virtual void Bind() const;
    // Another number after every change to its pixels, and never that of another texture.
    uint64_t revision() const { return revision_; }
    // Whether the picture at `uv` is known to have no clear or half-clear pixel.
    virtual bool IsSolid(const Rect& /*uv*/) const { return false; }

protected:
    struct WithoutPixels {};
    Texture(WithoutPixels, int width, int height) : width_(width), height_(height) {}

    // Binds the flat texture, and makes it, with no pixels set, the first time. Returns whether it did.
    bool BindStorage() const;
    void NoteChange();

    mutable unsigned handle = 0;

private:
    static inline uint64_t lastRevision = 0;

    uint64_t revision_ = ++lastRevision;
    int width_;
    int height_;
    Bitmap pixels;
    bool repeating = false;
    bool smooth = true;
    mutable bool changed = true;
    mutable std::shared_ptr<const Sprite> sprite_;
};
