/*
 * Encodes a bitmap as PNG through SDL_image, writing into a string in memory that is then cut to
 * length.
 */
#include "engine/render/Png.h"

#include <SDL_image.h>

#include "engine/base/Errors.h"
#include "engine/render/Bitmap.h"

std::string Png::Encode(const Bitmap& bitmap) {
    constexpr size_t kRoomForHeaders = 1024;
    // The surface borrows the bitmap's pixels without copying them, so the bitmap must outlive it.
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(bitmap.rgba.data()), bitmap.width, bitmap.height, 32,
                                           bitmap.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    // Even noise grows by far less than this.
    std::string bytes(bitmap.rgba.size() * 2 + kRoomForHeaders, '\0');
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
    // The 0 leaves the stream open: its position is still needed below as the length, and the
    // unique_ptr closes it.
    if (!surface || !stream || IMG_SavePNG_RW(surface.get(), stream.get(), 0) != 0)
        throw GameError(fmt::format("cannot encode the picture: {}", IMG_GetError()));
    return bytes.substr(0, SDL_RWtell(stream.get()));
}
