#pragma once

#include "engine/render/Batcher.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

// The base of everything that cameras draw. Lower sorting orders are drawn first, and within one order the farthest
// first; there is no depth buffer. A subclass that overrides OnEnable or OnDisable calls this class's too.
class Renderer : public Component {
public:
    Renderer();
    ~Renderer() override;

    // The batcher has this object's transform and material set. Only called when a frame is really drawn.
    virtual void Draw(Batcher& batcher) = 0;

    // Those that are enabled on active objects, in no order.
    static const List<Renderer*>& Active();
    // Rises in the order of creation. Of two renderers equally far away, the younger is drawn in front.
    uint64_t serial() const { return serial_; }

    // This renderer's own values. Every shader knows "_Color" (a tint), "_Black" (what black becomes),
    // "_ColorOverride" (added light), "_FlashStrength" (a factor on those two) and "_zapFactor" (from 0 to 1, an
    // electric flash).
    Material& material() { return material_; }
    // `color` with those four applied.
    Paint MakePaint(Color color = Colors::kWhite) const;

    FIELDS(sortingOrder, depthOffset, additive, material_)

    int sortingOrder = 0;
    // Added to the distance from the camera when sorting.
    float depthOffset = 0;
    bool additive = false;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Unlist();

    Material material_;
    uint64_t serial_;
    int activeIndex = -1;
};
