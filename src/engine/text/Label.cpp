/*
 * Lays text out in the label's rectangle and paints it, with an optional caret. Layout work is
 * left to TextBlock, which caches it, so Draw, DrawnBounds and the caret can each ask for layout()
 * again.
 */
#include "engine/text/Label.h"

#include "engine/scene/RectTransform.h"
#include "engine/text/TextPainter.h"

REGISTER_COMPONENT(Label)

namespace {

// In ems.
constexpr Rect kCaretBounds{0, -0.16f, 0.07f, 1};
constexpr float kScaleTolerance = 0.0001f;

// Pixels to the unit, unless the matrix turns, mirrors or stretches.
std::optional<float> UprightScale(const Mat4& matrix) {
    const float scale = matrix[0][0];
    const float distortion = std::abs(matrix[1][1] - scale) + std::abs(matrix[0][1]) + std::abs(matrix[1][0]);
    // A mirrored or zero scale fails too, since the distortion is never below zero.
    return distortion < scale * kScaleTolerance ? std::optional(scale) : std::nullopt;
}

}  // namespace

const TextLayout& Label::layout() const {
    return LayoutIn(rectTransform().size());
}

float Label::PreferredWidth() {
    return Measure().x;
}

float Label::PreferredHeight() {
    // Height follows from the wrapped lines, so the width has to be settled first.
    return Measure(rectTransform().size().x).y;
}

void Label::Draw(const GraphicContext& context) {
    context.batcher.SetTransform(context.matrix);
    TextPainter painter(context.batcher, layout(), style(), context.rect.min());
    const std::optional<float> scale = UprightScale(context.matrix);
    // Text snaps to pixels only while its scale stays the same between draws; during a zoom,
    // rounding would shift it differently each frame. With no earlier scale it snaps at once.
    if (scale && drawnScale.value_or(*scale) == *scale) painter.AlignToPixels(Vec2(context.matrix[3]), *scale);
    drawnScale = scale;
    painter.Draw({.color = context.color, .grey = context.greyscale ? 1.f : 0.f});
    if (caret) DrawCaret(context);
}

Rect Label::DrawnBounds() const {
    const Vec2 corner = rectTransform().rect().min();
    // Room for accents, the outline and the shadow.
    const float margin = layout().fontSize();
    return Rect::FromCorners(corner + layout().bounds().min() - margin, corner + layout().bounds().max() + margin);
}

void Label::DrawCaret(const GraphicContext& context) const {
    const Vec2 pen = context.rect.min() + layout().PenPosition(*caret);
    // Uses the size after shrinking: at 20, the caret is 0.07 × 20 = 1.4 units wide.
    const float size = layout().fontSize();
    context.batcher.Draw(nullptr, Rect::FromCorners(pen + kCaretBounds.min() * size, pen + kCaretBounds.max() * size),
                         {.color = context.color});
}
