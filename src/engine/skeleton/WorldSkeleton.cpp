/*
 * Starts and stops the skeleton along with its renderer, and draws nothing without data or at zero
 * alpha.
 */
#include "engine/skeleton/WorldSkeleton.h"

REGISTER_COMPONENT(WorldSkeleton)

void WorldSkeleton::OnEnable() {
    Renderer::OnEnable();
    StartRunning();
}

void WorldSkeleton::OnDisable() {
    Renderer::OnDisable();
    StopRunning();
}

void WorldSkeleton::Draw(Batcher& batcher) {
    if (data() && color_.a > 0) skeleton().Draw(batcher, MakePaint(color_));
}
