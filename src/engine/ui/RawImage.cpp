#include "engine/ui/RawImage.h"

#include "engine/render/Batcher.h"
#include "engine/render/Texture.h"

REGISTER_COMPONENT(RawImage)

const Texture* RawImage::texture() const {
    return !texture_ && sprite ? sprite->texture() : texture_.get();
}

void RawImage::Draw(const GraphicContext& context) {
    const Texture* shown = texture();
    if (!shown) return;
    if (material_) context.batcher.SetMaterial(material_.get());
    const Paint paint{.color = context.color, .grey = context.greyscale ? 1.f : 0.f};
    context.batcher.Draw(shown->sprite(), context.rect, paint, uv_);
    if (material_) context.batcher.SetMaterial(nullptr);
}
