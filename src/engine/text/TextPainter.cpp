/*
 * Draws a finished layout with pictures that the font faces rasterise. The constructor settles on
 * a raster size shared by nearby font sizes, and AlignToPixels, called before Draw, may replace it
 * by a closer one. Draw lays shadow and outline under the whole text before the first letter goes
 * on top. Letters and their backing go through DrawShape, which works in raster pixels and turns
 * the result back into units.
 */
#include "engine/text/TextPainter.h"

#include "engine/text/FontFace.h"

namespace {

// Font sizes in pixels.
constexpr float kSmallestRaster = 8;
constexpr float kLargestRaster = 256;
constexpr float kLargestAlignedRaster = 96;
// Below this size, rounding each letter to a whole pixel would show as uneven spacing.
constexpr float kLargestSubpixelRaster = 32;
constexpr float kRastersPerOctave = 3;

float RoundToStep(float value, float step) {
    return std::round(value / step) * step;
}

// Goes up to the next of three sizes per doubling, so that glyphs are scaled down rather than up:
// 17 pixels take the raster of 20. Beyond 256 they are enlarged.
float NextSharedRaster(float pixels) {
    const float octaves = std::log2(Math::Clamp(pixels, kSmallestRaster, kLargestRaster));
    return std::round(std::exp2(std::ceil(octaves * kRastersPerOctave) / kRastersPerOctave));
}

int ToSubpixels(float pixels) {
    return Math::RoundToInt(pixels * FontFace::kSubpixels);
}

Rect PlaceAt(const Rect& bounds, Vec2 position, float scale) {
    return Rect::FromCorners(position + bounds.min() * scale, position + bounds.max() * scale);
}

// The letter lies over its backing, which would show through it during a fade unless it faded faster.
Paint BackingPaint(Paint paint, Color color) {
    // At half alpha an opaque backing is drawn at 0.25, and at full alpha nothing changes.
    paint.color = color.WithAlpha(color.a * paint.color.a * paint.color.a);
    return paint;
}

}  // namespace

TextPainter::TextPainter(Batcher& batcher, const TextLayout& layout, const TextStyle& style, Vec2 origin)
    : batcher(batcher),
      layout(layout),
      style(style),
      origin(origin),
      rasterSize(NextSharedRaster(layout.fontSize() * batcher.PixelsPerUnit())),
      rasterScale(rasterSize / layout.fontSize()) {}

void TextPainter::AlignToPixels(Vec2 localOriginInPixels, float pixelsPerUnit) {
    const float pixels = layout.fontSize() * pixelsPerUnit;
    // The shared size from the constructor then stays in force.
    if (pixels < kSmallestRaster || pixels > kLargestAlignedRaster) return;
    rasterSize = RoundToStep(pixels, pixels < kLargestSubpixelRaster ? 0.5f : 1);
    // One raster pixel is now one screen pixel, although rounding may have changed the size a
    // little, say from 20.3 to 20.5.
    rasterScale = pixelsPerUnit;
    pixelOrigin = localOriginInPixels;
}

void TextPainter::Draw(const Paint& paint) {
    // A font size of 0 gives an infinite scale, since the raster size is at least 8.
    if (!std::isfinite(rasterScale)) return;
    if (style.shadow != Vec2(0)) DrawBacking(style.shadow * rasterSize, BackingPaint(paint, style.shadowColor));
    if (style.outline > 0) DrawBacking(Vec2(0), BackingPaint(paint, style.outlineColor));
    for (const TextLayout::Glyph& glyph : layout.glyphs()) DrawFront(glyph, paint);
}

void TextPainter::DrawBacking(Vec2 offset, const Paint& paint) {
    // The shadow of an outlined text is as fat as the outline. At a raster of 20, an outline of
    // 0.03 is 0.6 pixels, rounds to 0.5 and is raised to 1.
    const float outline = style.outline > 0 ? std::max(RoundToStep(style.outline * rasterSize, 0.25f), 1.f) : 0;
    for (const TextLayout::Glyph& glyph : layout.glyphs()) {
        if (!glyph.face || glyph.face->isColored()) continue;
        Paint faded = paint;
        if (glyph.character.color) faded.color.a *= glyph.character.color->a;
        // A whole number of pixels keeps the fraction of the pen, so the shadow has the same
        // subpixel shift as its letter.
        DrawShape(glyph, pixelOrigin ? glm::round(offset) : offset, outline, faded);
    }
}

void TextPainter::DrawFront(const TextLayout::Glyph& glyph, Paint paint) {
    if (const auto& tagged = glyph.character.color) paint.color = tagged->WithAlpha(tagged->a * paint.color.a);
    if (glyph.face && !glyph.face->isColored()) return DrawShape(glyph, Vec2(0), 0, paint);

    FontFace::Picture picture;
    if (glyph.face) {
        picture = glyph.face->PictureOf({glyph.index});
    } else if (glyph.sprite) {
        // In ems, like the advance. The sprite is centred in its advance, which puts half the gap
        // on either side, and on the height of capitals.
        const Vec2 size = glyph.sprite->size() * (TextLayout::kSpriteHeight / glyph.sprite->size().y);
        picture = {glyph.sprite,
                   {(glyph.advance - size.x) / 2, (style.font->capHeight() - size.y) / 2, size.x, size.y}};
    }
    if (!picture.sprite) return;
    paint.color = Colors::kWhite.WithAlpha(paint.color.a);
    batcher.Draw(picture.sprite, PlaceAt(picture.bounds, origin + glyph.position, layout.fontSize()), paint);
}

void TextPainter::DrawShape(const TextLayout::Glyph& glyph, Vec2 offset, float outline, const Paint& paint) {
    FontFace::PictureKey key{glyph.index, ToSubpixels(rasterSize), ToSubpixels(outline), 0, glyph.character.bold};
    Vec2 pen = (origin + glyph.position) * rasterScale + offset;
    if (pixelOrigin) {
        const Vec2 onScreen = pen + *pixelOrigin;
        // At 10.4 a small letter rounds to 10.5, which becomes a pen at 10 and a picture shifted
        // by half a pixel. From a raster of 32 on, the pen is at 10 without a shift.
        const float x = RoundToStep(onScreen.x, rasterSize < kLargestSubpixelRaster ? 0.25f : 1);
        key.shiftRight = ToSubpixels(x - std::floor(x));
        pen = Vec2(std::floor(x), std::round(onScreen.y)) - *pixelOrigin;
    }
    const FontFace::Picture& picture = glyph.face->PictureOf(key);
    if (picture.sprite)
        batcher.Draw(picture.sprite, PlaceAt(picture.bounds, pen / rasterScale, 1 / rasterScale), paint);
}
