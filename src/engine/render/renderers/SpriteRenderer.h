#pragma once

#include "engine/render/Renderer.h"

// A picture in the world, in its object's x-y plane with its pivot at the origin. With no sprite it draws nothing.
// The material value "_Cutout", from 0 to 1, shows only that much of a simple picture, from the left.
class SpriteRenderer : public Renderer {
public:
    NESTED_ENUM(DrawMode, Simple, Sliced, Tiled);

    // In the object's own space, before flipping.
    Rect bounds() const;
    void Draw(Batcher& batcher) override;

    DERIVED_FIELDS(Renderer, sprite, color, drawMode, size, pixelsPerUnit, flipX, flipY, facesCamera)

    const Sprite* sprite = nullptr;
    Color color;
    DrawMode drawMode = DrawMode::Simple;
    // In world units. In a simple picture a side left at 0 keeps its shape; with both at 0, `pixelsPerUnit` decides.
    Vec2 size;
    // Units of the picture to one of the world. It also sizes tiles and borders.
    float pixelsPerUnit = 20;
    bool flipX = false;
    bool flipY = false;
    // Applies the object's rotation on top of the camera's, so that the picture is not foreshortened.
    bool facesCamera = false;
};
