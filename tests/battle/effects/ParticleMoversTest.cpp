/*
 * Checks that particles steered to a target get there within their lifetime.
 */
#include "battle/effects/ParticleMovers.h"

#include "engine/particles/ParticleSystem.h"
#include "support/EngineTest.h"

namespace {

using ParticleMoversTest = EngineTest;

TEST_F(ParticleMoversTest, ParticlesArriveBeforeTheyDie) {
    const Ref<GameObject> stage = GameObject::Create("Stage");
    stage->transform().SetPosition({30, 5, 0});
    const Ref<ParticleSystem> beam = stage->AddComponent<ParticleSystem>();
    stage->AddComponent<ParticlesGotoTarget>()->SetTargetPosition({10, 5, 0});
    beam->Emit(1);
    Engine::RunFrames(2);
    EXPECT_NEAR(beam->particles()[0].position.x, 0, 2);
    Engine::RunFrames(50);
    // Particle positions are relative to the stage, so the target at x 10 seen from x 30 is -20.
    EXPECT_NEAR(beam->particles()[0].position.x, -20, 0.01f);
}

}  // namespace
