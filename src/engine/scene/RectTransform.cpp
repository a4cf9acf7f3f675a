/*
 * Keeps a rectangle placed by its anchors. The setters store a value in placement and call Place,
 * which derives the local position and rect_ from it and from the parent's rectangle. If the
 * rectangle changed, Place goes on to the children and then runs the hooks.
 */
#include "engine/scene/RectTransform.h"

#include "engine/scene/Lifecycle.h"

REGISTER_COMPONENT(RectTransform)

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    placement.anchorMin = min;
    placement.anchorMax = max;
    Place();
}

void RectTransform::SetPivot(Vec2 pivot) {
    placement.pivot = pivot;
    Place();
}

void RectTransform::SetSizeDelta(Vec2 sizeDelta) {
    placement.sizeDelta = sizeDelta;
    Place();
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    placement.anchoredPosition = position;
    Place();
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    placement.sizeDelta = max - min;
    // The inverse of offsetMin and offsetMax. Offsets of 10 and -10 with pivot 0.5 give a
    // sizeDelta of -20 and a position of 10 - 10 = 0.
    placement.anchoredPosition = min + sizeDelta() * pivot();
    Place();
}

std::array<Vec3, 4> RectTransform::WorldCorners() const {
    const Vec2 min = rect_.min();
    const Vec2 max = rect_.max();
    return {TransformPoint({min, 0}), TransformPoint({min.x, max.y, 0}), TransformPoint({max, 0}),
            TransformPoint({max.x, min.y, 0})};
}

Rect RectTransform::WorldBounds() const {
    const auto [a, b, c, d] = WorldCorners();
    return Rect::FromCorners(glm::min(glm::min(a, b), glm::min(c, d)), glm::max(glm::max(a, b), glm::max(c, d)));
}

void RectTransform::SetLocalPosition(Vec3 position) {
    // Without this, the next Place would move the object back to its old anchored position.
    placement.anchoredPosition = Vec2(position) - AnchorPoint();
    Transform::SetLocalPosition(position);
}

void RectTransform::CopyFrom(const Transform& other) {
    Transform::CopyFrom(other);
    // The other transform must be a RectTransform too, as the cast is unchecked.
    placement = static_cast<const RectTransform&>(other).placement;
    Place();
}

void RectTransform::Link(Transform* parent) {
    Transform::Link(parent);
    Place();
}

Rect RectTransform::ParentRect() const {
    const Transform* parent = parentTransform();
    return parent && parent->isRect() ? static_cast<const RectTransform*>(parent)->rect_ : Rect();
}

Vec2 RectTransform::AnchorPoint() const {
    const Rect parent = ParentRect();
    // With a parent from -100 to 100, anchors 0 and 0.5 and pivot 0.5, this is -100 + 0.25 * 200 =
    // -50.
    return parent.min() + (anchorMin() + (anchorMax() - anchorMin()) * pivot()) * parent.size();
}

void RectTransform::Place() {
    const Vec3 position(AnchorPoint() + anchoredPosition(), localPosition().z);
    // The base version is called because the override would rewrite anchoredPosition.
    if (position != localPosition()) Transform::SetLocalPosition(position);

    const Vec2 size = AnchorSpan() + sizeDelta();
    const Rect placed{-pivot().x * size.x, -pivot().y * size.y, size.x, size.y};
    // A mere move ends here, since children are placed within rect_, which is measured from the
    // pivot.
    if (placed == rect_) return;
    rect_ = placed;
    for (int i = 0; i < gameObject().childCount(); ++i) {
        if (RectTransform* child = gameObject().child(i).rectTransformOrNull()) child->Place();
    }
    Lifecycle::Notify(gameObject(), &Component::OnRectChanged);
    if (parentTransform()) Lifecycle::Notify(parentTransform()->gameObject(), &Component::OnChildResized);
}
