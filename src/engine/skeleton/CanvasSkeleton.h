#pragma once

#include "engine/skeleton/AnimatedSkeleton.h"
#include "engine/ui/Graphic.h"

// A puppet in a canvas. It stands on its object's pivot, or is fitted into its rectangle.
class CanvasSkeleton : public Graphic, public AnimatedSkeleton {
public:
    CanvasSkeleton() : Graphic(false), AnimatedSkeleton(static_cast<Component&>(*this)) {}

    Affine Placement() override;
    void Draw(const GraphicContext& context) override;
    Rect DrawnBounds() const override;

    SKELETON_FIELDS(Graphic, unitSize, fit)

    // Canvas units to one unit of the skeleton.
    float unitSize = 32;
    // Makes the setup pose, in the worn skin, as large as the rectangle allows instead.
    bool fit = false;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Rect SetupBounds();

    std::pair<const SkeletonData*, const Skin*> measured;
    Rect setupBounds;
};
