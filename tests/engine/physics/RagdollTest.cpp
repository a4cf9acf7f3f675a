#include "engine/physics/Ragdoll.h"
#include "engine/skeleton/SkeletonFixture.h"

class RagdollTest : public SkeletonFixture {
protected:
    void SetUp() override {
        SkeletonFixture::SetUp();
        ragdoll = Spawn<Ragdoll>(&doll->gameObject());
    }
    Vec2 At(std::string_view bone) const { return doll->GetBone(bone).worldPosition(); }

    Ref<Ragdoll> ragdoll;
};

TEST_F(RagdollTest, StartsFromThePoseFallsToTheGroundAndLosesWhatBreaks) {
    doll->transform().SetPosition({20, 0, 7});
    doll->transform().SetLocalScale(Vec3(1.5f));
    doll->SetFlipX(true);
    doll->state().SetAnimation(0, "hold", true);
    Engine::Step();
    const Vec2 grip = At("grip");
    doll->state().ClearTracks();
    ragdoll->breakList = {"head"};
    ragdoll->Apply();
    ExpectNear(At("grip"), grip);
    ASSERT_EQ(ragdoll->bodies().count(), 4);

    const RigidBody head = ragdoll->bodies()[1];
    EXPECT_EQ(head.name(), "head");
    head.SetMass(5);
    head.AddImpulseAt({200, 0}, head.position() + Vec2(0, 1));
    ExpectNear(head.velocity(), {40, 0}, 0.01f);
    Engine::RunFrames(2);
    EXPECT_LT(head.rotation(), 0);
    Engine::RunFor(4);
    EXPECT_GT(At("head").x, At("body").x + 15);
    EXPECT_NEAR(head.position().y, 1.5f, 0.2f);
    EXPECT_NEAR(glm::distance(At("arm"), At("hand")), 3, 0.1f);

    ragdoll->Remove();
    ExpectNear(At("body"), {20, 6});
    EXPECT_THROW(head.position(), GameError);
}

TEST_F(RagdollTest, TheCountFollowsAppliedRagdollsExactly) {
    ragdoll->Remove();
    EXPECT_EQ(Ragdoll::appliedCount(), 0);
    ragdoll->Apply();
    ragdoll->Apply(true);
    EXPECT_EQ(Ragdoll::appliedCount(), 1);
    Destroy(doll->gameObject());
    Engine::Step();
    EXPECT_EQ(Ragdoll::appliedCount(), 0);
}
