#include "engine/ui/RawImage.h"

#include "engine/render/Batcher.h"
#include "engine/render/Texture.h"

REGISTER_COMPONENT(RawImage)

const Texture* RawImage::texture() const {
    return !texture_ && sprite ? sprite->texture() : texture_.get();
}

void RawImage::Draw(const GraphicContext& context) {
    const Paint paint{.color = context.color, .grey = context.greyscale ? 1.f : 0.f};
    // Tiles from the atlas look the same, and are rasterised beside the frame.
    const bool onlyRepeats = !material_ && uv_.min() == Vec2(0) && uv_.width > 0 && uv_.height > 0;
    if (!texture_ && sprite && onlyRepeats)
        return context.batcher.DrawTiled(sprite, context.rect, context.rect.size() / uv_.size(), paint);

    const Texture* shown = texture();
    if (!shown) return;
    if (material_) context.batcher.SetMaterial(material_.get());
    context.batcher.Draw(shown->sprite(), context.rect, paint, uv_);
    if (material_) context.batcher.SetMaterial(nullptr);
}
