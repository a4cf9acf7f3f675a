/*
 * Turns pinches and wheel turns into one clamped, uniform scale and puts the scroll view's
 * normalized position back after each change.
 */
#include "ui/widgets/layout/ZoomObject.h"

#include "engine/render/Screen.h"
#include "engine/ui/widgets/ScrollView.h"

REGISTER_COMPONENT(ZoomObject)

namespace {

constexpr float kScreenWidthsPerNotch = 0.1f;

}  // namespace

void ZoomObject::Pinch(float spread) {
    const Vec2 position = scrollRect ? scrollRect->normalizedPosition() : Vec2(0);
    SetScale(Math::Clamp(_currentScale + spread / Screen::size().x, minScale, maxScale));
    if (scrollRect) scrollRect->SetNormalizedPosition(position);
}

void ZoomObject::OnWheel(const PointerEvent& event) {
    // Pinch divides by the screen's width again, so a wheel value of 1 adds 0.1 on any screen.
    Pinch(event.wheel * kScreenWidthsPerNotch * Screen::size().x);
}

void ZoomObject::SetScale(float scale) {
    _currentScale = scale;
    transform().SetLocalScale(Vec3(scale));
}
