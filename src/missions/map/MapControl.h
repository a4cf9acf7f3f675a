#pragma once

#include <optional>
#include <span>

#include "engine/scene/Component.h"

class Camera;

// The map's camera: a drag pans it and leaves it gliding, a pinch or the wheel zooms it, and it never looks past the
// edge. Its parent is the map, 1 wide and centred on its origin.
class MapControl : public Component {
public:
    // Jumps there, and forgets any drag or glide.
    void SetPosition(float x, float y, bool zoomIn);
    void ResetTouch() { oldTouchCount = 0; }
    // One frame of the player's input: where the fingers are, in pixels, and the notches of the wheel.
    void Step(std::span<const Vec2> touches, float wheel);
    // 0 fully in, 1 fully out.
    float zoomNormalized() const { return Math::InverseLerp(maxZoomIn, maxZoomOut, crtScale); }

    FIELDS(cam, maxZoomIn, maxZoomOut, defaultZoom)

    // The middle of the view, in fractions of the map from its bottom left corner.
    float x = 0.5f;
    float y = 0.5f;
    // The zoom. A smaller one is closer.
    float crtScale = 0.5f;
    float maxZoomIn = 0.35f;
    float maxZoomOut = 1.5f;

private:
    void OnCreate() override { crtScale = defaultZoom; }
    void OnUpdate() override;

    void Pan(std::span<const Vec2> touches, bool countChanged);
    void Zoom(std::span<const Vec2> touches, bool touchDown, float wheel);
    void Place();
    std::optional<Vec2> GrabPoint(std::span<const Vec2> touches) const;

    Ref<Camera> cam;
    float defaultZoom = 0.75f;
    // What the fingers took hold of when their number last changed.
    Vec2 startMousePos{0};
    // The last correction of a drag, and after it the glide for each frame.
    Vec2 diff{0};
    // Pixels between two fingers.
    float oldDist = 1;
    int oldTouchCount = 0;
    bool pressIsOnMap = false;
};
