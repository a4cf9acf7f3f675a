#pragma once

#include "engine/render/Batcher.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

// The base of everything that cameras draw. Lower sorting orders are drawn first, and within one order the farthest
// first; there is no depth buffer. A subclass that overrides OnEnable or OnDisable calls this class's too.
class Renderer : public Component {
public:
    ~Renderer() override;

    // The batcher has this object's transform and material set. Only called when a frame is really drawn.
    virtual void Draw(Batcher& batcher) = 0;

    // Those that are enabled on active objects, oldest first.
    static List<Renderer*> Active();

    // This renderer's own values. The standard shader knows "_Color", "_Black" and "_ColorOverride".
    Material& material() { return material_; }
    // `color` with those three applied.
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
    Material material_;
    int activeIndex = -1;
};
