#include "engine/render/renderers/SpriteRenderer.h"

#include "engine/render/Camera.h"

REGISTER_COMPONENT(SpriteRenderer)

Rect SpriteRenderer::bounds() const {
    if (!sprite) return {};
    const Vec2 natural = sprite->size() / pixelsPerUnit;
    Vec2 extent = size;
    if (drawMode == DrawMode::Simple) {
        if (size.x == 0) extent.x = size.y == 0 ? natural.x : size.y * natural.x / natural.y;
        if (size.y == 0) extent.y = extent.x * natural.y / natural.x;
    }
    return Rect::FromCorners(-sprite->pivot() * extent, (1.f - sprite->pivot()) * extent);
}

void SpriteRenderer::Draw(Batcher& batcher) {
    if (!sprite) return;
    if (flipX || flipY || facesCamera) {
        Mat4 placement = transform().localToWorld();
        if (facesCamera) placement = Camera::current()->TurnToFace(placement);
        if (flipX) placement[0] = -placement[0];
        if (flipY) placement[1] = -placement[1];
        batcher.SetTransform(placement);
    }

    Rect rect = bounds();
    const Paint paint = MakePaint(color);
    if (drawMode == DrawMode::Sliced) return batcher.DrawSliced(sprite, rect, paint, 1 / pixelsPerUnit);
    if (drawMode == DrawMode::Tiled) return batcher.DrawTiled(sprite, rect, sprite->size() / pixelsPerUnit, paint);
    const float shown = Math::Clamp01(material().GetFloat("_Cutout", 1));
    rect.width *= shown;
    batcher.Draw(sprite, rect, paint, {0, 0, shown, 1});
}
