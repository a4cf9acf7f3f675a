#include "battle/effects/CameraFitting.h"
#include "battle/effects/EffectsManager.h"
#include "core/pools/PoolManager.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "support/EngineTest.h"

using EffectsTest = EngineTest;

TEST_F(EffectsTest, AnEffectFollowsItsTargetForOneSpawnOnly) {
    Spawn<PoolManager>();
    const Ref<EffectsManager> effects = Spawn<EffectsManager>();
    const Ref<GameObject> source = Build(R"(<Object><ParticleSystem looping="true" rate="5"/></Object>)");
    const Ref<GameObject> target = GameObject::Create("Target");

    const Ref<ParticleSystem> effect = effects->PlayEffect(source, &target->transform(), true);
    effects->PlayEffect(effect, 1);
    target->transform().SetPosition({3, 0, 0});
    Engine::RunFrames(1);
    EXPECT_EQ(effect->transform().position().x, 3);

    PoolManager::Release(&effect->gameObject());
    ASSERT_EQ(effects->PlayEffect(source, Vec3(9, 0, 0)), effect);
    Engine::RunFrames(90);
    EXPECT_EQ(effect->transform().position().x, 9);
    EXPECT_TRUE(effect->gameObject().activeSelf()) << "the timer belonged to the earlier spawn";

    effects->PlayEffect(effect, 1);
    Engine::RunFrames(62);
    EXPECT_FALSE(effect->gameObject().activeSelf());
}

TEST_F(EffectsTest, TheCameraFitsTheShapeOfTheScreen) {
    Screen::SetSize(500, 1000);
    const Ref<GameObject> rig = Build("<Object><Camera/><HorizontalFOV/><CameraYAdjust/></Object>");
    Engine::RunFrames(2);
    const float halfWidth = std::tan(glm::radians(rig->GetComponent<Camera>()->fieldOfView) / 2) / 2;
    EXPECT_NEAR(glm::degrees(2 * std::atan(halfWidth)), 10.222f, 0.001f);
    EXPECT_NEAR(rig->transform().position().y, -0.111f, 0.001f);
    EXPECT_EQ(ScreenWideness(0.3f), 0);
    EXPECT_EQ(ScreenWideness(2), 1);
}
