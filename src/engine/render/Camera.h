#pragma once

#include <memory>

#include "engine/render/LayerMask.h"
#include "engine/render/Ray.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/Component.h"

// Draws the renderers of some layers, looking along its own +z, onto the screen or into a texture. Screen positions
// are pixels from the lower left corner, with the distance in front of the camera as z.
class Camera : public Component {
public:
    ~Camera() override;

    // The enabled camera marked `isMain` that was enabled last, or null.
    static Camera* main();
    // The camera that is drawing now, or null.
    static const Camera* current();

    Vec2 pixelSize() const;
    float aspect() const { return pixelSize().x / pixelSize().y; }
    Mat4 viewProjection() const;

    Vec3 WorldToScreenPoint(Vec3 world) const;
    Vec3 ScreenToWorldPoint(Vec3 screen) const;
    // As above, with x and y running from 0 to 1 over the picture.
    Vec3 WorldToViewportPoint(Vec3 world) const;
    Vec3 ViewportToWorldPoint(Vec3 viewport) const;
    Ray ScreenPointToRay(Vec2 screen) const;
    // Turns a placement about its own origin by the camera's rotation.
    Mat4 TurnToFace(const Mat4& localToWorld) const;

    // Draws into `targetTexture` once, in the next frame that is really drawn, even while the camera is disabled.
    void RequestRender();

    // Screen calls these two for every frame that it draws; the second draws into the current target.
    static void RenderTextures(Batcher& batcher);
    static void RenderScreen(Batcher& batcher);

    FIELDS(isMain, orthographic, orthographicSize, fieldOfView, nearClip, farClip, depth, clears, backgroundColor,
           cullingMask)

    bool isMain = false;
    bool orthographic = false;
    // Half the height seen, in world units.
    float orthographicSize = 5;
    // From the bottom edge to the top edge.
    float fieldOfView = 60;
    float nearClip = 0.3f;
    float farClip = 2000;
    // Cameras of a lower depth draw first.
    int depth = 0;
    bool clears = true;
    Color backgroundColor = Colors::kBlack;
    LayerMask cullingMask;
    // Null draws onto the screen.
    std::shared_ptr<RenderTexture> targetTexture;
    // Stretched over the whole picture, behind and in front of the renderers.
    std::shared_ptr<const Texture> backdrop;
    std::shared_ptr<const Texture> foreground;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // Half the width and height seen at that distance.
    Vec2 HalfExtentAt(float distance) const;
    void Render(Batcher& batcher) const;
    void DrawRenderers(Batcher& batcher) const;
    void DrawOverAll(Batcher& batcher, const Texture* texture) const;
};
