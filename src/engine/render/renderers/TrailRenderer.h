#pragma once

#include "engine/render/Renderer.h"

// A ribbon along the way its object has lately come, turned to the camera. The picture's right edge is at the head.
class TrailRenderer : public Renderer {
public:
    // Call it after moving the object by a jump.
    void Clear() { points.clear(); }
    void Draw(Batcher& batcher) override;

    DERIVED_FIELDS(Renderer, sprite, time, startWidth, endWidth, startColor, endColor, minVertexDistance, emitting)

    const Sprite* sprite = nullptr;
    // Seconds that a point of the trail lasts.
    float time = 0.3f;
    float startWidth = 1;
    float endWidth = 0;
    Color startColor;
    Color endColor = Colors::kWhite.WithAlpha(0);
    float minVertexDistance = 0.1f;
    bool emitting = true;

protected:
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    struct Point {
        Vec3 position;
        float age = 0;
    };

    // Oldest first.
    List<Point> points;
};
