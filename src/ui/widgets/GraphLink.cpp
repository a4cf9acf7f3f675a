/*
 * Lays a link between two points and switches its looks.
 */
#include "ui/widgets/GraphLink.h"

#include "engine/scene/RectTransform.h"

REGISTER_COMPONENT(GraphLink)

void GraphLink::Connect(Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    rectTransform().SetHeight(std::hypot(way.x, way.y));
    rectTransform().SetLocalPosition({from, 0});
    // Zero degrees points up. A way of (10, 0) gives atan2(-10, 0), which is -90 degrees, so to
    // the right.
    rectTransform().SetLocalEulerAngles({0, 0, std::atan2(-way.x, way.y) * Math::kRadToDeg});
}

void GraphLink::Show(const GameObject* look) {
    for (GameObject* each : {finished, unlocked, locked, finishedByOthers}) each->SetActive(each == look);
}
