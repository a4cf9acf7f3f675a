#pragma once

#include "engine/render/Renderer.h"
#include "engine/skeleton/AnimatedSkeleton.h"

// A puppet that cameras draw, flat in its object's x-y plane. The renderer's material values give the hit flash.
class WorldSkeleton : public Renderer, public AnimatedSkeleton {
public:
    WorldSkeleton() : AnimatedSkeleton(static_cast<Component&>(*this)) {}

    Color color() const { return color_; }
    void SetColor(Color color) { color_ = color; }
    float alpha() const { return color_.a; }
    void SetAlpha(float alpha) { color_.a = alpha; }

    void Draw(Batcher& batcher) override;

    SKELETON_FIELDS(Renderer, color_)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Color color_;
};
