#pragma once

#include <memory>

#include "engine/base/Enum.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

class Material;
struct Paint;

// Which part of an image its fill amount shows. The first four grow from that edge; the radial ones sweep from it.
ENUM(ImageFill, None, Left, Right, Bottom, Top, RadialTop, RadialRight, RadialBottom, RadialLeft);

// A sprite, or a flat colour where there is none. A sprite with a border is nine-sliced.
class Image : public Graphic {
public:
    const Sprite* sprite() const { return sprite_; }
    void SetSprite(const Sprite* sprite) { sprite_ = sprite; }
    // Null is the standard look.
    void SetMaterial(std::shared_ptr<const Material> material) { material_ = std::move(material); }

    void SetFill(ImageFill fill) { fill_ = fill; }
    float fillAmount() const { return fillAmount_; }
    // Clamped to 0..1.
    void SetFillAmount(float amount);

    void Draw(const GraphicContext& context) override;

    DERIVED_FIELDS(Graphic, sprite_, preserveAspect, tiled, spriteScale, additive, fill_, fillAmount_, clockwise_)

private:
    Rect PictureRect(const Rect& rect) const;
    void DrawWhole(Batcher& batcher, const Rect& rect, const Paint& paint) const;
    void DrawLinearFill(const GraphicContext& context, const Rect& rect, const Paint& paint) const;
    void DrawRadialFill(Batcher& batcher, const Rect& rect, const Paint& paint) const;

    const Sprite* sprite_ = nullptr;
    std::shared_ptr<const Material> material_;
    bool preserveAspect = false;
    bool tiled = false;
    // Scales the tiles, or the border of a nine-sliced sprite.
    float spriteScale = 1;
    bool additive = false;
    ImageFill fill_ = ImageFill::None;
    float fillAmount_ = 1;
    bool clockwise_ = true;
};
