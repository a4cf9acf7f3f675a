#pragma once

#include <memory>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

class Material;
class Texture;

// A texture from outside the atlas: a download, a camera's picture, or a sprite that repeats as `uv` runs past 0..1.
// Without one it draws nothing.
class RawImage : public Graphic {
public:
    const Texture* texture() const;
    void SetTexture(std::shared_ptr<const Texture> texture) { texture_ = std::move(texture); }
    // Null is the standard look.
    void SetMaterial(std::shared_ptr<const Material> material) { material_ = std::move(material); }
    Rect uv() const { return uv_; }
    void SetUv(const Rect& uv) { uv_ = uv; }

    void Draw(const GraphicContext& context) override;

    DERIVED_FIELDS(Graphic, sprite, uv_)

private:
    // Shown while no texture is set.
    const Sprite* sprite = nullptr;
    std::shared_ptr<const Texture> texture_;
    std::shared_ptr<const Material> material_;
    Rect uv_{0, 0, 1, 1};
};
