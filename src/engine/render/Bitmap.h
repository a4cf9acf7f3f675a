#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

// Pixels in memory: four bytes each (red, green, blue, straight alpha), the top row first.
struct Bitmap {
    Bitmap() = default;
    Bitmap(int width, int height, Color fill = Colors::kClear);

    // Reads a PNG or JPEG file's bytes. Throws when they are neither.
    static Bitmap Decode(std::string_view bytes);
    static Bitmap DecodeSvg(std::string_view text);

    Color Get(int x, int y) const;
    void Set(int x, int y, Color color);
    // Half as wide and half as high, rounded up.
    Bitmap Halved() const;
    // As the graphics card takes it: premultiplied, the bottom row first, and with the edge repeated `margin` times.
    std::vector<uint8_t> ForUpload(int margin = 0) const;
    void SavePng(const std::filesystem::path& file) const;

    int width = 0;
    int height = 0;
    std::vector<uint8_t> rgba;
};
