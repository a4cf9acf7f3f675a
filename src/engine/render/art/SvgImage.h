#pragma once

#include <string>

#include "engine/base/Xml.h"
#include "engine/render/Sprite.h"

// A drawing reduced to what the rasteriser understands: every <use> is expanded and the gradients come first.
struct SvgImage {
    // `svg` is the file's root or one of its children; ids are looked for inside it first, then in the whole file.
    // Throws, naming file and line, for what the rasteriser would silently leave out.
    static SvgImage Flatten(const XmlElement& svg, const XmlElement& file);
    static Vec2 SizeOf(const XmlElement& svg);

    // Returns whether any of the colours was there.
    bool Recolor(const Sprite::ColorMap& colors);
    Bitmap Rasterise(int width, int height) const;

    Rect viewBox;
    std::string markup;
};
