/*
 * Keeps root canvases fitted to the screen and hands a canvas's sort order and clip to its part of
 * the tree. UpdateAll fits first and rebuilds layouts second, as these depend on the new sizes.
 */
#include "engine/ui/Canvas.h"

#include "engine/render/Screen.h"
#include "engine/ui/CanvasContents.h"
#include "engine/ui/layout/Layout.h"

REGISTER_COMPONENT(Canvas)
FRAME_SYSTEM(Layout, 0, Canvas::UpdateAll)

namespace {

std::vector<Canvas*> enabledCanvases;

}  // namespace

float Canvas::scaleFactor() {
    // The smaller ratio lets both sides fit: 1080 x 2400 pixels give 1 and 1.25, so the factor is
    // 1 and the canvas 1080 x 2400 units. The minimum of 1 pixel keeps size() from dividing by
    // zero.
    const Vec2 scales = glm::max(Screen::size(), Vec2(1)) / kReferenceSize;
    return std::min(scales.x, scales.y);
}

Vec2 Canvas::size() {
    return Screen::size() / scaleFactor();
}

const std::vector<Canvas*>& Canvas::all() {
    return enabledCanvases;
}

void Canvas::UpdateAll() {
    // By index: a resize runs hooks, which may show or hide canvases.
    for (size_t i = 0; i < enabledCanvases.size(); ++i) enabledCanvases[i]->FitToScreen();
    Layout::RebuildPending();
}

bool Canvas::IsRoot() const {
    return !FindEnabledUpward<Canvas>(gameObject().parent());
}

Canvas& Canvas::Root() {
    Canvas* outer = FindEnabledUpward<Canvas>(gameObject().parent());
    return outer ? outer->Root() : *this;
}

void Canvas::Affect(CanvasState& state) const {
    state.sortOrder = sortOrder_;
    state.clip = Rect::FromCorners(Vec2(0), Screen::size());
}

void Canvas::OnEnable() {
    // A local static is set up once, so only the first canvas enabled adds the overlay, which
    // draws all of them.
    [[maybe_unused]] static const bool isDrawn = (Screen::AddOverlay(0, &CanvasContents::Draw), true);
    enabledCanvases.push_back(this);
    FitToScreen();
}

void Canvas::OnDisable() {
    std::erase(enabledCanvases, this);
}

void Canvas::FitToScreen() {
    if (!IsRoot()) return;
    RectTransform& rect = rectTransform();
    const Vec3 scale(scaleFactor());
    // Without this return, the resize hooks could run on every update.
    if (rect.size() == size() && rect.localScale() == scale) return;
    rect.SetAnchors(Vec2(0), Vec2(0));
    rect.SetPivot(Vec2(0.5f));
    rect.SetLocalScale(scale);
    rect.SetAnchoredPosition(Screen::size() / 2.f);
    rect.SetSizeDelta(size());
}
