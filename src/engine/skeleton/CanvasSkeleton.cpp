/*
 * Draws an animated skeleton as a canvas graphic, with Placement taking skeleton units to canvas
 * units for both Draw and DrawnBounds.
 */
#include "engine/skeleton/CanvasSkeleton.h"

#include "engine/render/Batcher.h"
#include "engine/scene/RectTransform.h"

REGISTER_COMPONENT(CanvasSkeleton)

void CanvasSkeleton::OnEnable() {
    Graphic::OnEnable();
    StartRunning();
}

void CanvasSkeleton::OnDisable() {
    Graphic::OnDisable();
    StopRunning();
}

Rect CanvasSkeleton::SetupBounds() {
    const std::pair worn(data(), &skin());
    // Measured again only when the data or skin changes, and on a fresh skeleton, so animation
    // does not make the fitted size waver.
    if (std::exchange(measured, worn) != worn) {
        Skeleton atRest(*data());
        atRest.SetSkin(worn.second);
        setupBounds = atRest.Bounds();
    }
    return setupBounds;
}

Affine CanvasSkeleton::Placement() {
    const Rect bounds = fit ? SetupBounds() : Rect();
    if (bounds.width <= 0 || bounds.height <= 0) return Affine::From({}, 0, Vec2(unitSize));
    const Rect room = rectTransform().rect();
    // The tighter side decides: bounds of 2 by 4 in a room of 100 by 100 give 25, not 50.
    const float size = std::min(room.width / bounds.width, room.height / bounds.height);
    // The bounds were taken at scale 1, so their centre needs scale() to land mid-room when
    // mirrored.
    return Affine::From(room.center() - bounds.center() * scale() * size, 0, Vec2(size));
}

void CanvasSkeleton::Draw(const GraphicContext& context) {
    if (!data()) return;
    skeleton().Draw(context.batcher, {.color = context.color, .grey = context.greyscale ? 1.f : 0.f}, Placement());
}

Rect CanvasSkeleton::DrawnBounds() const {
    if (!data()) return {};
    // Measuring brings the pose up to date, which changes nothing that can be seen.
    auto& self = const_cast<CanvasSkeleton&>(*this);
    const Rect bounds = self.skeleton().Bounds();
    const Affine placement = self.Placement();
    return Rect::FromCorners(placement.Point(bounds.min()), placement.Point(bounds.max()));
}
