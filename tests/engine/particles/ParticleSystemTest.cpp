#include "engine/particles/ParticleSystem.h"

#include "support/EngineTest.h"

namespace {

using ParticleSystemTest = EngineTest;

TEST_F(ParticleSystemTest, EmitsByRateAndBurstsInEveryRoundWithoutTheGamesRandomNumbers) {
    const Random::State before = Random::state();
    const Ref<ParticleSystem> system = Build(R"(<Object>
        <ParticleSystem looping="true" delay="0.5" rate="10" burst="100" lifetime="60">
          <bursts><Burst time="0.5" count="1000"/></bursts><maxParticles value="5000"/>
        </ParticleSystem></Object>)")
                                           ->GetComponent<ParticleSystem>();
    Engine::RunFor(0.4);
    EXPECT_EQ(system->particles().size(), 0u);
    Engine::RunFor(1.35);
    EXPECT_EQ(system->particles().size(), 1212u);

    system->Stop();
    Engine::RunFor(1);
    EXPECT_EQ(system->particles().size(), 1212u);
    EXPECT_EQ(Random::state(), before);
}

TEST_F(ParticleSystemTest, DeactivatesOnceItsChildrenHaveRunOutAndPlaysAgainWhenReused) {
    const Ref<GameObject> effect = Build(R"(<Object>
        <ParticleSystem duration="0.1" burst="1" lifetime="0.1" stopAction="Deactivate"/>
        <Object name="Smoke"><ParticleSystem duration="0.1" burst="1" lifetime="1"/></Object></Object>)");
    for (int use = 0; use < 2; ++use) {
        effect->SetActive(true);
        Engine::RunFor(0.9);
        EXPECT_TRUE(effect->activeSelf());
        Engine::RunFor(0.2);
        EXPECT_FALSE(effect->activeSelf());
    }
}

TEST_F(ParticleSystemTest, ParticlesInTheWorldStayBehindAndCanBeSteered) {
    const Ref<ParticleSystem> system = Build(R"(<Object pos="5 0 0" scale="2">
            <ParticleSystem burst="1" lifetime="9" worldSpace="true" direction="0 1 0" speed="1"/></Object>)")
                                           ->GetComponent<ParticleSystem>();
    Engine::RunFrames(1);
    system->transform().SetPosition({50, 0, 0});
    Engine::RunFor(1);
    EXPECT_LT(glm::distance(system->particles()[0].position, Vec3(5, 2, 0)), 0.05f);

    system->particles()[0].remainingLifetime = 0;
    Engine::RunFrames(1);
    EXPECT_FALSE(system->IsAlive());
}

}  // namespace
