/*
 * Keeps a picture in memory and copies it to OpenGL when it is bound. The setters only record a
 * change through NoteChange, so many of them in a row cost a single upload at the next Bind.
 * BindStorage makes the OpenGL texture on first use and is shared with subclasses that fill it
 * themselves.
 */
#include "engine/render/Texture.h"

#include <bit>

#include <GLES3/gl3.h>

#include "engine/base/Errors.h"
#include "engine/render/Sprite.h"
#include "engine/render/gl/Context.h"

Texture::Texture(int width, int height, Color fill) : Texture(Bitmap(width, height, fill)) {}

// The measures are declared before the pixels, and so are read before the bitmap is moved away.
Texture::Texture(Bitmap bitmap) : width_(bitmap.width), height_(bitmap.height), pixels(std::move(bitmap)) {}

Texture::~Texture() {
    if (handle) glDeleteTextures(1, &handle);
}

std::shared_ptr<Texture> Texture::TryDecode(std::string_view bytes) {
    try {
        return std::make_shared<Texture>(Bitmap::Decode(bytes));
    } catch (const GameError&) {
        return nullptr;
    }
}

Color Texture::GetPixel(int x, int y) const {
    // The bitmap's rows count from the top: with a height of 4, y = 0 reads row 3.
    return pixels.Get(x, height_ - 1 - y);
}

void Texture::SetPixel(int x, int y, Color color) {
    pixels.Set(x, height_ - 1 - y, color);
    NoteChange();
}

void Texture::SetRepeating(bool value) {
    repeating = value;
    NoteChange();
}

void Texture::SetSmooth(bool value) {
    smooth = value;
    NoteChange();
}

void Texture::NoteChange() {
    changed = true;
    revision_ = ++lastRevision;
}

const Sprite* Texture::sprite() const {
    if (sprite_) return sprite_.get();
    const auto whole = std::make_shared<Sprite>();
    whole->size_ = size();
    // All levels point at this texture, so RegionFor finds them filled and puts nothing into the
    // atlas.
    whole->regions.fill({this, {0, 0, 1, 1}});
    whole->loadBitmap = [this] { return pixels; };
    // Shares no ownership: it is the texture that owns the sprite.
    whole->texture_ = std::shared_ptr<const Texture>(std::shared_ptr<void>(), this);
    sprite_ = whole;
    return sprite_.get();
}

bool Texture::BindStorage() const {
    GlContext::Ensure();
    const bool isNew = handle == 0;
    if (isNew) glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    if (!isNew) return false;
    // Only a texture with pixels of its own gets mipmaps.
    const int levels = pixels.rgba.empty() ? 1 : std::bit_width(static_cast<unsigned>(std::max(width_, height_)));
    // This storage is immutable, so size and levels are settled once. A 96 x 48 picture gets 7
    // levels: 96, 48, 24, 12, 6, 3 and 1 wide.
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width_, height_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return true;
}

void Texture::Bind() const {
    BindStorage();
    if (!std::exchange(changed, false)) return;
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, pixels.ForUpload().data());
    // Has to follow the upload, as the smaller levels are computed from level 0. Without smoothing
    // they may be out of date, but GL_NEAREST reads level 0 alone.
    if (smooth) glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR_MIPMAP_NEAREST : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) {
        glTexParameteri(GL_TEXTURE_2D, axis, repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    }
}
