#pragma once

#include "engine/render/Renderer.h"
#include "engine/text/TextBlock.h"

// Rich text in the world, in its object's x-y plane. Its font size is in world units.
class WorldLabel : public Renderer, public TextBlock {
public:
    WorldLabel() { SetFontSize(kDefaultFontSize); }

    Color color() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    float alpha() const { return color_.a; }
    void SetAlpha(float alpha) { color_.a = alpha; }

    void Draw(Batcher& batcher) override;

    template <class Fields>
    void ListFields(Fields& fields_) {
        Renderer::ListFields(fields_);
        TextBlock::ListFields(fields_);
        GRAVEWILD_LIST_FIELDS("color, box, facesCamera", color_, box, facesCamera)
    }

private:
    static constexpr float kDefaultFontSize = 2;

    Color color_;
    // The size of the box that the text is set in, centred on the object. Without one it is aligned to the origin.
    Vec2 box{0};
    bool facesCamera = false;
};
