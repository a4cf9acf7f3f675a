#include "missions/map/MapControl.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/events/EventSystem.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/BaseCityPlate.h"

REGISTER_COMPONENT(MapControl)

namespace {

constexpr float kMapWorldWidth = 1000;
constexpr float kMapHeightToWidth = 0.66666f;
constexpr float kViewSizePerZoom = 260;
constexpr float kGlideKept = 0.9f;
constexpr float kSlowestGlide = 0.0001f;
constexpr float kZoomPerNotch = 0.1f;

// Plates are a part of the map; bars and popups cover it.
bool IsPointerOnMap() {
    if (!EventSystem::IsPointerOverInterface()) return true;
    const GameObject* target = EventSystem::PressTargetAt(Input::pointerPosition());
    return target && target->GetComponentInParent<BaseCityPlate>();
}

// A view that is larger than the map is centred on it.
float KeepOnMap(float centre, float halfView) {
    return halfView >= 0.5f ? 0.5f : Math::Clamp(centre, halfView, 1 - halfView);
}

}  // namespace

void MapControl::SetPosition(float x, float y, bool zoomIn) {
    this->x = x;
    this->y = y;
    if (zoomIn) crtScale = maxZoomIn;
    ResetTouch();
    diff = Vec2(0);
    Place();
}

void MapControl::OnUpdate() {
    if (Input::pointerWentDown()) pressIsOnMap = IsPointerOnMap();
    const Vec2 pointer = Input::pointerPosition();
    const size_t touchCount = Input::pointerIsDown() && pressIsOnMap ? 1 : 0;
    Step({&pointer, touchCount}, Input::wheel() != 0 && IsPointerOnMap() ? Input::wheel() : 0);
}

void MapControl::Step(std::span<const Vec2> touches, float wheel) {
    if (MapManager::instance()->mapControls) {
        const int count = static_cast<int>(touches.size());
        const int before = std::exchange(oldTouchCount, count);
        Pan(touches, count != before);
        Zoom(touches, count > before, wheel);
    } else {
        ResetTouch();
    }
    Place();
}

void MapControl::Pan(std::span<const Vec2> touches, bool countChanged) {
    if (touches.empty()) {
        if (glm::length(diff) <= kSlowestGlide) return;
        diff *= kGlideKept;
    } else {
        const std::optional<Vec2> point = GrabPoint(touches);
        if (!point) return;
        if (countChanged) startMousePos = *point;
        diff = *point - startMousePos;
    }
    x -= diff.x;
    y -= diff.y;
}

// At half the map's scale, so that a drag closes a part of its gap in each frame and feels soft.
std::optional<Vec2> MapControl::GrabPoint(std::span<const Vec2> touches) const {
    Vec2 middle(0);
    for (const Vec2& touch : touches) middle += touch / static_cast<float>(touches.size());
    const Transform& map = gameObject().parent()->transform();
    const Ray ray = cam->ScreenPointToRay(glm::clamp(middle, Vec2(0), Screen::size()));
    const std::optional<float> distance = Plane{map.forward(), map.position()}.Raycast(ray);
    if (!distance) return std::nullopt;
    return Vec2(map.InverseTransformPoint(ray.GetPoint(*distance))) * 0.5f + 0.5f;
}

void MapControl::Zoom(std::span<const Vec2> touches, bool touchDown, float wheel) {
    if (touches.size() != 2) {
        crtScale *= 1 - kZoomPerNotch * wheel;
        return;
    }
    const float distance = glm::distance(touches[0], touches[1]);
    if (!touchDown && distance > 0 && oldDist > 0) crtScale *= oldDist / distance;
    oldDist = distance;
}

void MapControl::Place() {
    crtScale = Math::Clamp(crtScale, maxZoomIn, maxZoomOut);
    cam->orthographicSize = crtScale * kViewSizePerZoom;
    const float halfHeight = cam->orthographicSize / kMapWorldWidth;
    x = KeepOnMap(x, halfHeight * cam->aspect());
    y = KeepOnMap(y, halfHeight / kMapHeightToWidth);
    transform().SetLocalScale(Vec3(crtScale));
    transform().SetLocalPosition({x - 0.5f, (y - 0.5f) * kMapHeightToWidth, -1});
}
