#include "engine/ui/widgets/ScrollView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectGeometry.h"
#include "engine/ui/layout/Layout.h"

REGISTER_COMPONENT(ScrollView)

namespace {

// The share of its speed that a fling keeps after a second.
constexpr float kFlingRetention = 0.135f;
// Per second.
constexpr float kSpringRate = 20;
constexpr float kVelocityTrackingRate = 20;
constexpr float kRestSpeed = 4;
constexpr float kRestDistance = 0.05f;
constexpr float kRubberGive = 0.55f;

// Follows less and less, and never as far as the size of the view.
float RubberStretch(float pull, float viewSize) {
    return pull == 0 ? 0 : pull * kRubberGive * viewSize / (std::abs(pull) * kRubberGive + viewSize);
}

float RubberPull(float stretch, float viewSize) {
    return stretch * viewSize / (kRubberGive * std::max(viewSize - std::abs(stretch), 1.f));
}

}  // namespace

RectTransform* ScrollView::content() const {
    if (content_) return content_;
    const GameObject& holder = viewport().gameObject();
    return holder.childCount() > 0 ? holder.child(0).rectTransformOrNull() : nullptr;
}

void ScrollView::SetContent(RectTransform* content) {
    content_ = content;
    StopMovement();
}

Vec2 ScrollView::normalizedPosition() const {
    const Travel travel = MeasureTravel();
    Vec2 position(0, 1);
    for (const Axis axis : kBothAxes) {
        if (travel.range[axis] > kRestDistance) position[axis] = 1 - travel.moved[axis] / travel.range[axis];
    }
    return position;
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    for (const Axis axis : kBothAxes) ScrollTo(axis, position[axis]);
}

bool ScrollView::AcceptsDrag(const PointerEvent& event) const {
    const Vec2 distance = glm::abs(event.position - event.pressPosition);
    return Includes(axes_, distance.x > distance.y ? kHorizontal : kVertical) &&
           CanvasGroup::AllowsInteraction(gameObject());
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    isDragging_ = true;
    dragPointer = viewport().InverseTransformPoint({event.position - event.delta, 0});
    const Vec2 overshoot = MeasureTravel().Overshoot();
    for (const Axis axis : kBothAxes) pull[axis] = RubberPull(overshoot[axis], viewport().size()[axis]);
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!isDragging_) return;
    const Vec2 pointer = viewport().InverseTransformPoint({event.position, 0});
    const Travel travel = MeasureTravel();
    const Travel wanted{travel.moved - travel.Overshoot() + pull + pointer - dragPointer, travel.range};
    dragPointer = pointer;
    pull = elastic ? wanted.Overshoot() : Vec2(0);
    for (const Axis axis : kBothAxes) {
        if (!Includes(axes_, axis)) continue;
        const float target =
            (wanted.moved - wanted.Overshoot())[axis] + RubberStretch(pull[axis], viewport().size()[axis]);
        MoveContent(axis, target - travel.moved[axis]);
        draggedThisFrame[axis] += target - travel.moved[axis];
    }
}

bool ScrollView::AcceptsWheel() const {
    if (wheelStep == 0 || axes_ == Axes::None || !CanvasGroup::AllowsInteraction(gameObject())) return false;
    // A sideways strip must not catch the wheel as the list around it rolls it under the pointer.
    if (WheelAxis() == kHorizontal && FindEnabledUpward<ScrollView>(gameObject().parent())) return false;
    return MeasureTravel().range[WheelAxis()] > kRestDistance;
}

void ScrollView::OnWheel(const PointerEvent& event) {
    const Axis axis = WheelAxis();
    const Travel travel = MeasureTravel();
    const float distance = event.wheel * (axis == kVertical ? -wheelStep : wheelStep);
    MoveContent(axis, Math::Clamp(travel.moved[axis] + distance, 0, travel.range[axis]) - travel.moved[axis]);
    StopMovement();
}

void ScrollView::OnUpdate() {
    const float seconds = Time::unscaledDelta();
    if (seconds <= 0) return;
    // The ends have to be where this frame's layout will put them.
    Layout::RebuildPending();
    if (isDragging_) {
        velocity_ = Math::Lerp(velocity_, draggedThisFrame / seconds, seconds * kVelocityTrackingRate);
    } else {
        for (const Axis axis : kBothAxes) Coast(axis, seconds);
    }
    draggedThisFrame = Vec2(0);
    ReportChange();
}

void ScrollView::OnDisable() {
    isDragging_ = false;
    StopMovement();
}

ScrollView::Travel ScrollView::MeasureTravel() const {
    const RectTransform* scrolled = content();
    if (!scrolled) return {};
    const Rect view = viewport().rect();
    const Rect bounds = RectGeometry::BoundsIn(*scrolled, viewport());
    const Vec2 shortfall = glm::max(view.size() - bounds.size(), Vec2(0));
    const Vec2 farCorner = bounds.max() + shortfall * (1.f - scrolled->pivot());
    return {farCorner - view.max(), glm::max(bounds.size() - view.size(), Vec2(0))};
}

void ScrollView::ScrollTo(Axis axis, float position) {
    if (!std::isfinite(position)) return;
    Layout::RebuildPending();
    const Travel travel = MeasureTravel();
    MoveContent(axis, (1 - Math::Clamp01(position)) * travel.range[axis] - travel.moved[axis]);
    velocity_[axis] = 0;
}

void ScrollView::MoveContent(Axis axis, float distance) {
    RectTransform* scrolled = content();
    if (!scrolled || distance == 0) return;
    Vec2 position = scrolled->anchoredPosition();
    position[axis] += distance;
    scrolled->SetAnchoredPosition(position);
}

void ScrollView::Coast(Axis axis, float seconds) {
    if (!Includes(axes_, axis)) return;
    const float overshoot = MeasureTravel().Overshoot()[axis];
    if (elastic && std::abs(overshoot) > kRestDistance) return SpringBack(axis, overshoot, seconds);

    float& speed = velocity_[axis];
    speed = inertia && std::abs(speed) > kRestSpeed ? speed * std::pow(kFlingRetention, seconds) : 0;
    MoveContent(axis, speed * seconds);
    const float past = elastic ? 0 : MeasureTravel().Overshoot()[axis];
    if (std::abs(past) <= kRestDistance) return;
    MoveContent(axis, -past);
    speed = 0;
}

// One exact step of a critically damped spring.
void ScrollView::SpringBack(Axis axis, float overshoot, float seconds) {
    float& speed = velocity_[axis];
    const float decay = std::exp(-kSpringRate * seconds);
    const float drift = (speed + kSpringRate * overshoot) * seconds;
    const float next = (overshoot + drift) * decay;
    const bool arrives = std::abs(next) <= kRestDistance || next * overshoot < 0;
    speed = arrives ? 0 : (speed - kSpringRate * drift) * decay;
    MoveContent(axis, (arrives ? 0 : next) - overshoot);
}

void ScrollView::ReportChange() {
    const Travel travel = MeasureTravel();
    if (reported == travel) return;
    reported = travel;
    onScroll();
    valueChanged(normalizedPosition());
}
