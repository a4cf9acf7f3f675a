/*
 * Keeps the current pass's target in one shared pointer, so passes don't nest: a second beginning
 * replaces the target.
 */
#include "core/util/Draw2D.h"

#include "engine/base/Errors.h"

namespace {

RenderTexture* drawTarget = nullptr;

}  // namespace

void Draw2D::BeginDrawToTexture(RenderTexture& target, bool clear) {
    drawTarget = &target;
    if (clear) target.Clear(Colors::kBlack);
}

void Draw2D::DrawQuad(const Rect& shape, const Sprite* picture, const Paint& paint, const Material& mat) {
    if (!drawTarget) throw GameError("a quad was drawn outside a drawing pass");
    // Turns y around for the target: a top edge at 0.2 becomes 0.8, and the negative height runs
    // down from it.
    drawTarget->DrawQuad(picture, {shape.x, 1 - shape.y, shape.width, -shape.height}, paint, mat);
}

void Draw2D::EndDrawToTexture() {
    drawTarget = nullptr;
}
