#pragma once

#include "engine/render/Batcher.h"
#include "engine/text/TextLayout.h"

// Draws a laid-out text: shadows, then outlines, then letters, each rasterised for its size on the screen.
class TextPainter {
public:
    // `origin` is the lower left corner of the layout's box, under the batcher's current transform.
    TextPainter(Batcher& batcher, const TextLayout& layout, const TextStyle& style, Vec2 origin);

    // Rasterises at the exact size and lays glyph pixels on screen pixels, for text that is neither turned nor
    // changing size. Otherwise glyphs come in a few sizes and are scaled, so an animation does not fill the atlas.
    void AlignToPixels(Vec2 localOriginInPixels, float pixelsPerUnit);
    // The paint's colour is that of untagged text; its alpha holds for everything.
    void Draw(const Paint& paint);

private:
    void DrawBacking(Vec2 offset, const Paint& paint);
    void DrawFront(const TextLayout::Glyph& glyph, Paint paint);
    void DrawShape(const TextLayout::Glyph& glyph, Vec2 offset, float outline, const Paint& paint);

    Batcher& batcher;
    const TextLayout& layout;
    const TextStyle& style;
    Vec2 origin;
    // The font size in pixels that glyphs are rasterised at, and how many of those pixels make one unit.
    float rasterSize;
    float rasterScale;
    std::optional<Vec2> pixelOrigin;
};
