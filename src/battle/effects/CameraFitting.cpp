#include "battle/effects/CameraFitting.h"

#include "engine/render/Camera.h"
#include "engine/scene/RectTransform.h"
#include "engine/ui/Canvas.h"

REGISTER_COMPONENT(HorizontalFOV)
REGISTER_COMPONENT(CameraYAdjust)
REGISTER_COMPONENT(CanvasResolutionAdjust)
REGISTER_COMPONENT(CopyCameraParams)

float ScreenWideness(float aspect) {
    constexpr float kTallAspect = 3.0f / 7;
    constexpr float kWideAspect = 3.0f / 4;
    return std::clamp((aspect - kTallAspect) / (kWideAspect - kTallAspect), 0.0f, 1.0f);
}

void HorizontalFOV::UpdateFOV() {
    const Ref<Camera> camera = GetComponent<Camera>();
    const float aspect = camera->aspect();
    const float horizontal = std::lerp(horizontalFOVTallDisplay, horizontalFOVWideDisplay, ScreenWideness(aspect));
    camera->fieldOfView = glm::degrees(2 * std::atan(std::tan(glm::radians(horizontal) / 2) / aspect));
}

void CameraYAdjust::OnUpdate() {
    const float offset = std::lerp(tallYOffset, wideYOffset, ScreenWideness(GetComponent<Camera>()->aspect()));
    transform().SetPosition(startPosition + transform().up() * offset);
}

void CanvasResolutionAdjust::OnUpdate() {
    const Vec2 screen = Canvas::size();
    const float width =
        std::lerp(tallReferenceResolutionX, wideReferenceResolutionX, ScreenWideness(screen.x / screen.y));
    const float scale = screen.x / width;
    RectTransform& rect = gameObject().rectTransform();
    if (rect.sizeDelta() == screen / scale && rect.localScale().x == scale) return;
    rect.SetLocalScale(Vec3(scale));
    rect.SetSizeDelta(screen / scale);
}

void CopyCameraParams::OnUpdate() {
    GetComponent<Camera>()->fieldOfView = cameraToCopy->fieldOfView;
}
