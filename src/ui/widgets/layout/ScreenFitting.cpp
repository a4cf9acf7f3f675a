/*
 * Adapts objects to the screen, to their parent or to something they follow. Three of the four
 * components remember their starting values and compute every result from those, so running them
 * again does not compound an earlier result. The fourth copies its parent's width whenever the two
 * differ.
 */
#include "ui/widgets/layout/ScreenFitting.h"

#include "engine/render/Screen.h"
#include "engine/ui/layout/GridLayout.h"

REGISTER_COMPONENT(ScaleFromAspectRatio)
REGISTER_COMPONENT(FitParentWidth)
REGISTER_COMPONENT(GridLayoutToAspectRatio)
REGISTER_COMPONENT(UIParallaxElement)

void ScaleFromAspectRatio::OnEnable() {
    // Taken on the first enable alone, before any scaling, because OnDisable puts this scale back.
    if (!originalScale) {
        originalScale = transform().localScale();
        originalHeight = rectTransform().size().y;
    }
    scaleWithWidth ? ScaleWithWidth() : ScaleWithHeight();
}

void ScaleFromAspectRatio::ScaleWithWidth() {
    ScaleBy(Screen::size().x / Screen::size().y / ratioReference);
}

void ScaleFromAspectRatio::ScaleWithHeight() {
    // A reference of 1.77 on a screen twice as high as wide gives 1.77 / 2 = 0.885, so a taller
    // screen shrinks the object.
    const auto scale = ScaleBy(ratioReference / (Screen::size().y / Screen::size().x));
    // Dividing by the scale keeps the height as drawn: at a scale of 1.25 a height of 200 becomes
    // 160, which is drawn as 200.
    if (scale && keepVerticalSize && needsResize) rectTransform().SetHeight(originalHeight / *scale);
}

std::optional<float> ScaleFromAspectRatio::ScaleBy(float factor) {
    if (factor == 1 || (factor < 1 && scaleOnlyUp)) {
        needsResize = false;
        return std::nullopt;
    }
    // Each limit applies on its own side of 1: by default 0.5 becomes 0.8 and 2 becomes 1.3.
    const float scale = factor < 1 ? std::max(factor, minScaleFactor) : std::min(factor, maxScaleFactor);
    transform().SetLocalScale(*originalScale * scale);
    return scale;
}

void FitParentWidth::OnLateUpdate() {
    const Vec2 fitted(gameObject().parent()->rectTransform().size().x, rectTransform().sizeDelta().y);
    if (fitted != rectTransform().sizeDelta()) rectTransform().SetSizeDelta(fitted);
}

void GridLayoutToAspectRatio::OnCreate() {
    const GridLayout& grid = *GetComponent<GridLayout>();
    originalCellSize = grid.cellSize();
    originalSpacing = grid.spacing();
    ResizeCellSize();
}

void GridLayoutToAspectRatio::OnRectChanged() {
    // The rect may change before OnCreate has stored a cell width to divide by.
    if (originalCellSize.x > 0) ResizeCellSize();
}

void GridLayoutToAspectRatio::ResizeCellSize() {
    GridLayout& grid = *GetComponent<GridLayout>();
    const float room = rectTransform().size().x - grid.padding().Total(kHorizontal);
    // The second component is 1, so cell heights and vertical spacing stay as they were.
    const Vec2 factor((room / std::max(grid.columns(), 1) - originalSpacing.x) / originalCellSize.x, 1);
    grid.SetCellSize(originalCellSize * factor);
    grid.SetSpacing(originalSpacing * factor);
}

void UIParallaxElement::OnStart() {
    oldHeight = FollowedHeight();
    selfOldPos = rectTransform().anchoredPosition();
}

void UIParallaxElement::OnLateUpdate() {
    // Measured from the start and not from the last frame: if the followed object has risen by 40,
    // a damping of 0.5 puts this one 20 above its first place.
    rectTransform().SetAnchoredPosition(selfOldPos + Vec2(0, (FollowedHeight() - oldHeight) * damping));
}

float UIParallaxElement::FollowedHeight() const {
    return gameObject().parent()->transform().InverseTransformPoint(toFollow->position()).y;
}
