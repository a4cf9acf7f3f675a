/*
 * Decodes PNG, JPEG and SVG pictures into rows of RGBA bytes, top row first and colour not
 * multiplied by alpha, and reads, changes, shrinks and saves them. Decode takes the size of a PNG
 * or JPEG from its header and refuses a large one before the decoder unpacks it. All formats then
 * pass through LoadAs, which brings them to the same layout. Bad data ends in a GameError.
 * ForUpload makes a separate copy in the form a texture needs: bottom row first, premultiplied and
 * with a margin.
 */
#include "engine/render/Bitmap.h"

#include <cstring>

#include <SDL_image.h>

#include "engine/base/Errors.h"
#include "engine/base/List.h"
#include "engine/base/Math.h"
#include "engine/platform/Files.h"
#include "engine/render/Png.h"

namespace {

using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Values outside 0 to 1 are clamped, so 1.5 is stored as 255. A colour that came from Get goes
// back to the same bytes.
std::array<uint8_t, 4> ToPixelBytes(Color color) {
    const auto byte = [](float value) { return static_cast<uint8_t>(Math::RoundToInt(Math::Clamp01(value) * 255)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// Checks both coordinates, then counts four bytes to a pixel: (3, 2) in a width of 10 is at (2 *
// 10 + 3) * 4 = 92.
size_t PixelOffset(const Bitmap& bitmap, int x, int y) {
    if (x < 0 || x >= bitmap.width) ThrowBadIndex(x, bitmap.width);
    if (y < 0 || y >= bitmap.height) ThrowBadIndex(y, bitmap.height);
    return (static_cast<size_t>(y) * bitmap.width + x) * 4;
}

struct PictureSize {
    unsigned width = 0;
    unsigned height = 0;
};

unsigned ReadBigEndian(std::string_view bytes, size_t offset, size_t count) {
    if (offset + count > bytes.size()) throw GameError("the picture is cut short");
    unsigned number = 0;
    // The cast matters where char is signed: a byte from 0x80 up would otherwise fill the higher
    // bits with ones. 01 2C reads as 300.
    for (const char byte : bytes.substr(offset, count)) number = number << 8 | static_cast<uint8_t>(byte);
    return number;
}

PictureSize SizeOfPng(std::string_view bytes) {
    // The signature takes 8 bytes and the chunk's length 4, so its name is at 12, the width at 16
    // and the height at 20. The min keeps substr from throwing its own exception on short input.
    constexpr size_t kFirstChunk = 12;
    if (!bytes.substr(std::min(kFirstChunk, bytes.size())).starts_with("IHDR"))
        throw GameError("the picture does not begin with its size");
    return {ReadBigEndian(bytes, kFirstChunk + 4, 4), ReadBigEndian(bytes, kFirstChunk + 8, 4)};
}

// Strict about what comes before the size: where the decoder skipped other bytes than this, it would find another size.
PictureSize SizeOfJpeg(std::string_view bytes) {
    constexpr unsigned kFill = 0xffff, kFirstFrame = 0xffc0, kLastFrame = 0xffcf, kStartOfScan = 0xffda;
    constexpr unsigned kTablesAmongFrames[] = {0xffc4, 0xffc8, 0xffcc};
    // Starts after the two bytes that open a JPEG, and steps from marker to marker. Each step
    // moves forward and ReadBigEndian throws at the end, so the loop ends on any input.
    size_t at = 2;
    while (true) {
        const unsigned marker = ReadBigEndian(bytes, at, 2);
        // Three codes within the range of frames mark other segments and hold no size.
        const bool isFrame =
            marker >= kFirstFrame && marker <= kLastFrame && !std::ranges::count(kTablesAmongFrames, marker);
        // After the marker come two bytes of length and one of precision, then the height before
        // the width.
        if (isFrame) return {ReadBigEndian(bytes, at + 7, 2), ReadBigEndian(bytes, at + 5, 2)};
        if (marker < kFirstFrame || (marker > kLastFrame && marker <= kStartOfScan))
            throw GameError("the picture does not begin with its size");
        // A segment's length counts its own two bytes but not the marker: 16 moves on by 18. A
        // fill byte moves on by one.
        at += marker == kFill ? 1 : 2 + ReadBigEndian(bytes, at + 2, 2);
    }
}

// A few bytes can claim a picture that takes seconds and gigabytes to unpack.
void RequireReasonable(PictureSize size) {
    // Caps the unpacked pixels at 4096 * 4096 * 4 bytes, which is 64 MiB.
    constexpr unsigned kLongestSide = 4096;
    if (std::max(size.width, size.height) > kLongestSide)
        throw GameError(fmt::format("a picture of {} by {} is too large", size.width, size.height));
}

Bitmap LoadAs(SDL_Surface* (*load)(SDL_RWops*), std::string_view bytes) {
    // The stream reads the caller's bytes in place, so they have to last until load returns.
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    const SurfacePtr loaded(load(stream), SDL_FreeSurface);
    // Closed before the result is checked, so a failed load does not leak it.
    SDL_RWclose(stream);
    if (!loaded) throw GameError(fmt::format("the picture is damaged: {}", IMG_GetError()));
    // RGBA32 means the bytes lie in the order R, G, B, A on any machine, as Get and Set expect.
    const SurfacePtr surface(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!surface) throw GameError(SDL_GetError());

    Bitmap bitmap(surface->w, surface->h);
    const auto* rows = static_cast<const uint8_t*>(surface->pixels);
    for (int y = 0; y < bitmap.height; ++y) {
        // Copied by rows because a surface may pad them, making pitch larger than width * 4.
        std::memcpy(&bitmap.rgba[PixelOffset(bitmap, 0, y)], rows + y * surface->pitch, bitmap.width * 4);
    }
    return bitmap;
}

}  // namespace

Bitmap::Bitmap(int width, int height, Color fill) : width(width), height(height) {
    // Has to come before the cast to size_t, which would turn a negative size into a huge one.
    if (width < 0 || height < 0) throw GameError("a picture cannot have a negative size");
    rgba.resize(static_cast<size_t>(width) * height * 4);
    // resize has already set the bytes to zero, which is how a clear picture is stored.
    if (fill == Colors::kClear) return;
    const auto bytes = ToPixelBytes(fill);
    for (size_t offset = 0; offset < rgba.size(); offset += 4) std::memcpy(&rgba[offset], bytes.data(), 4);
}

Bitmap Bitmap::Decode(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG")) {
        RequireReasonable(SizeOfPng(bytes));
        return LoadAs(IMG_LoadPNG_RW, bytes);
    }
    if (bytes.starts_with("\xff\xd8")) {
        RequireReasonable(SizeOfJpeg(bytes));
        return LoadAs(IMG_LoadJPG_RW, bytes);
    }
    throw GameError("this is neither a PNG nor a JPEG picture");
}

Bitmap Bitmap::DecodeSvg(std::string_view text) {
    return LoadAs(IMG_LoadSVG_RW, text);
}

Color Bitmap::Get(int x, int y) const {
    const uint8_t* pixel = &rgba[PixelOffset(*this, x, y)];
    return {pixel[0] / 255.f, pixel[1] / 255.f, pixel[2] / 255.f, pixel[3] / 255.f};
}

void Bitmap::Set(int x, int y, Color color) {
    std::memcpy(&rgba[PixelOffset(*this, x, y)], ToPixelBytes(color).data(), 4);
}

Bitmap Bitmap::Halved() const {
    // Odd sizes round up, so 5 by 3 becomes 3 by 2, and 1 by 1 stays as it is.
    Bitmap half((width + 1) / 2, (height + 1) / 2);
    const uint8_t* pixels = rgba.data();
    uint8_t* out = half.rgba.data();
    for (int y = 0; y < height; y += 2) {
        // Past the last row or column the step is 0, so the edge pixel is counted again in place
        // of a missing neighbour.
        const int down = y + 1 < height ? width * 4 : 0;
        for (int x = 0; x < width; x += 2, out += 4) {
            const int right = x + 1 < width ? 4 : 0;
            const uint8_t *a = pixels + (y * width + x) * 4, *b = a + right, *c = a + down, *d = c + right;
            // Weighted by alpha, so that the colour of clear pixels does not seep into edges.
            const int alpha = a[3] + b[3] + c[3] + d[3];
            // Avoids dividing by zero; the new picture is already clear here. One opaque red pixel
            // among three clear ones keeps its full red, with alpha (255 + 2) / 4 = 64.
            if (alpha == 0) continue;
            for (int i = 0; i < 3; ++i) out[i] = (a[i] * a[3] + b[i] * b[3] + c[i] * c[3] + d[i] * d[3]) / alpha;
            out[3] = (alpha + 2) / 4;
        }
    }
    return half;
}

std::vector<uint8_t> Bitmap::ForUpload(int margin) const {
    std::vector<uint8_t> upload(static_cast<size_t>(width + 2 * margin) * (height + 2 * margin) * 4);
    // The margin of an empty picture stays clear; there is no edge pixel to repeat, and the clamp
    // below needs a height of at least 1.
    if (rgba.empty()) return upload;
    uint8_t* out = upload.data();
    // Goes from the bottom row up, to match uv coordinates that start at the lower left. Rows and
    // columns in the margin repeat the nearest edge pixel: a width of 2 with a margin of 1 reads
    // columns 0, 0, 1, 1.
    for (int y = height - 1 + margin; y >= -margin; --y) {
        const uint8_t* row = &rgba[PixelOffset(*this, 0, std::clamp(y, 0, height - 1))];
        for (int x = -margin; x < width + margin; ++x, out += 4) {
            const uint8_t* pixel = row + (x < 0 ? 0 : x < width ? x : width - 1) * 4;
            // Multiplies by alpha, and 127 rounds to the nearest: 200 at alpha 128 becomes 100.
            for (int i = 0; i < 3; ++i) out[i] = (pixel[i] * pixel[3] + 127) / 255;
            out[3] = pixel[3];
        }
    }
    return upload;
}

void Bitmap::SavePng(const std::filesystem::path& file) const {
    Files::Write(file, Png::Encode(*this));
}
