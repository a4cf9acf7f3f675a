/*
 * Notes clears, quads and a drawing function, and carries them out later in CatchUp, in that
 * order. All render textures stand in one shared list so that CatchUpAll can reach them. The
 * framebuffer is made at the first MakeTarget, and Read brings the texture up to date before
 * fetching its pixels.
 */
#include "engine/render/RenderTexture.h"

#include <GLES3/gl3.h>

namespace {

// Never destroyed, since statics may hold render textures.
List<RenderTexture*>& AllRenderTextures() {
    static auto* textures = new List<RenderTexture*>;
    return *textures;
}

}  // namespace

RenderTexture::RenderTexture(int width, int height)
    : Texture(WithoutPixels(), std::max(width, 1), std::max(height, 1)) {
    AllRenderTextures().push_back(this);
}

RenderTexture::~RenderTexture() {
    AllRenderTextures().Remove(this);
    if (framebuffer) glDeleteFramebuffers(1, &framebuffer);
}

// Whatever was noted earlier would be wiped out anyway, so it is dropped.
void RenderTexture::Clear(Color color) {
    pendingClear = color;
    pendingDraw = nullptr;
    pendingQuads.clear();
}

// The material is copied, but the sprite is kept as a pointer and must live until the quads are
// drawn.
void RenderTexture::DrawQuad(const Sprite* sprite, const Rect& rect, const Paint& paint, const Material& material) {
    pendingQuads.push_back({sprite, rect, paint, material});
}

void RenderTexture::MakeTarget() {
    NoteChange();
    if (framebuffer) return glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    BindStorage();
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle, 0);
}

void RenderTexture::ClearTarget(Color color) {
    // A scissor left on would confine the clear to its box.
    glDisable(GL_SCISSOR_TEST);
    // Colours are stored premultiplied: red 1 at alpha 0.5 is written as 0.5.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void RenderTexture::CatchUpAll(Batcher& batcher) {
    for (RenderTexture* texture : AllRenderTextures()) texture->CatchUp(batcher);
}

void RenderTexture::CatchUp(Batcher& batcher) {
    if (!pendingClear && pendingQuads.empty() && !pendingDraw) return;
    MakeTarget();
    if (pendingClear) ClearTarget(*pendingClear);
    batcher.BeginPixels(size());
    for (const auto& [sprite, rect, paint, material] : pendingQuads) {
        batcher.SetMaterial(&material);
        // Fractions become pixels: 0.25 to 0.75 of a width of 200 is 50 to 150.
        batcher.Draw(sprite, Rect::FromCorners(rect.min() * size(), rect.max() * size()), paint);
    }
    batcher.SetMaterial(nullptr);
    // Emptied before the call, so that it runs once and may itself note another with DrawWith.
    if (pendingDraw) std::exchange(pendingDraw, nullptr)(batcher);
    batcher.Flush();
    // The batcher was given addresses inside pendingQuads, so the list is emptied only after the
    // flush.
    pendingClear.reset();
    pendingQuads.clear();
}

Bitmap RenderTexture::Read() {
    Batcher batcher;
    CatchUp(batcher);
    // CatchUp returns early when nothing is pending, and then another target may still be bound.
    MakeTarget();
    Bitmap bitmap(width(), height());
    glReadPixels(0, 0, width(), height(), GL_RGBA, GL_UNSIGNED_BYTE, bitmap.rgba.data());

    const int stride = width() * 4;
    uint8_t* const begin = bitmap.rgba.data();
    uint8_t* const end = begin + bitmap.rgba.size();
    // OpenGL delivers the bottom row first, a Bitmap wants the top one. With an odd height the
    // middle row stays put.
    for (uint8_t *top = begin, *bottom = end - stride; top < bottom; top += stride, bottom -= stride) {
        std::swap_ranges(top, top + stride, bottom);
    }
    for (uint8_t* pixel = begin; pixel != end; pixel += 4) {
        if (pixel[3] == 0 || pixel[3] == 255) continue;
        // Undoes the premultiplying: 64 at alpha 128 becomes 127. Additive drawing can leave a
        // colour above its alpha, so 200 at alpha 128 would give 398 and is held at 255.
        for (int i = 0; i < 3; ++i) pixel[i] = std::min(pixel[i] * 255 / pixel[3], 255);
    }
    return bitmap;
}
