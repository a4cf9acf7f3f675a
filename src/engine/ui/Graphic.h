#pragma once

#include "engine/base/Color.h"
#include "engine/ui/CanvasElement.h"
#include "engine/ui/layout/LayoutSource.h"

class Batcher;

// Everything that a graphic needs to know to draw itself. The batcher is already set to clip.
struct GraphicContext {
    Batcher& batcher;
    // From the object's local units to the pixels of the screen.
    const Mat4& matrix;
    // The object's rectangle in local units.
    Rect rect;
    // The graphic's colour with its button's tint, its cross-fade and the alpha of its groups multiplied in.
    Color color;
    bool greyscale;
};

// The base of everything that is drawn in a canvas. Graphics draw in the order of the tree, parents first.
class Graphic : public CanvasElement, public LayoutSource {
public:
    Color color() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    float alpha() const { return color_.a; }
    void SetAlpha(float alpha) { color_.a = alpha; }

    bool greyscale() const { return greyscale_; }
    void SetGreyscale(bool greyscale) { greyscale_ = greyscale; }

    bool blocksTaps() const override { return blocksTaps_; }
    void SetBlocksTaps(bool blocksTaps) { blocksTaps_ = blocksTaps; }

    // Fades a factor on the alpha, over real seconds, and leaves color() alone.
    void CrossFadeAlpha(float alpha, float seconds);
    float crossFadedAlpha() const;

    virtual void Draw(const GraphicContext& context) = 0;
    // What Draw may touch, in local units. The graphic is skipped while all of this is off the screen or clipped.
    virtual Rect DrawnBounds() const;
    // The words that a player reads here, without tags.
    virtual std::string VisibleText() const { return {}; }
    Graphic* AsGraphic() final { return this; }

    FIELDS(color_, greyscale_, blocksTaps_)

protected:
    explicit Graphic(bool blocksTaps = true) : blocksTaps_(blocksTaps) {}

private:
    struct CrossFade {
        float from = 1, to = 1;
        double start = 0;
        float seconds = 0;
    };

    CrossFade crossFade;
    Color color_;
    bool greyscale_ = false;
    bool blocksTaps_;
};
