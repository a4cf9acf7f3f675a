#include "engine/physics/NavAgent.h"
#include "support/EngineTest.h"

class NavAgentTest : public EngineTest {
protected:
    static Ref<NavAgent> Walker(Vec3 from, Vec3 to, float speed = 5) {
        const Ref<NavAgent> agent = Spawn<NavAgent>();
        agent->Warp(from);
        agent->SetDestination(to);
        agent->speed = speed;
        return agent;
    }
    static Vec3 At(Ref<NavAgent> agent) { return agent->transform().position(); }
};

TEST_F(NavAgentTest, SpeedsUpStopsWhenToldAndHaltsAtItsDestination) {
    const Ref<NavAgent> agent = Walker({20, 2, 0}, {}, 15);
    Engine::RunFrames(6);
    EXPECT_NEAR(agent->actualSpeed(), 5, 0.01f);
    agent->SetStopped(true);
    const Vec3 stoppedAt = At(agent);
    Engine::RunFrames(10);
    EXPECT_EQ(At(agent), stoppedAt);
    agent->SetStopped(false);
    for (int frame = 0; frame < 180; ++frame) {
        Engine::Step();
        ASSERT_GT(At(agent).x, -0.05f);
    }
    EXPECT_LT(glm::distance(At(agent), Vec3(0, 2, 0)), 0.01f);
    EXPECT_LT(agent->actualSpeed(), 0.01f);
}

TEST_F(NavAgentTest, GoesRoundObstaclesAndOtherAgentsThatAreDeadAhead) {
    const Ref<NavObstacle> wall = Spawn<NavObstacle>();
    wall->size = {2, 12};
    const Ref<NavAgent> blocked = Walker({10, 0, 0}, {-10, 0, 0});
    const Ref<NavAgent> east = Walker({-10, 0, 50}, {10, 0, 50}), west = Walker({10, 0, 50}, {-10, 0, 50});
    for (int frame = 0; frame < 600; ++frame) {
        Engine::Step();
        ASSERT_FALSE(std::abs(At(blocked).x) < 2.9f && std::abs(At(blocked).z) < 6);
        ASSERT_GT(glm::distance(At(east), At(west)), 1.2f);
    }
    for (const Ref<NavAgent> agent : {blocked, east, west}) EXPECT_LT(agent->RemainingDistance(), 0.1f);
}

TEST_F(NavAgentTest, AHordeOnOneSpotSpreadsOutTheSameWayEveryTime) {
    const auto run = [] {
        List<Ref<NavAgent>> horde;
        for (int i = 0; i < 20; ++i) horde.push_back(Walker({}, {-200, 0, 0}));
        Engine::RunFor(6);
        List<Vec3> places;
        for (const Ref<NavAgent> agent : horde) places.push_back(At(agent));
        Engine::Reset();
        return places;
    };
    const List<Vec3> places = run();
    EXPECT_EQ(places, run());
    for (int i = 0; i < places.count(); ++i) {
        EXPECT_LT(places[i].x, -15);
        for (int j = 0; j < i; ++j) EXPECT_GT(glm::distance(places[i], places[j]), 1.5f);
    }
}

TEST_F(NavAgentTest, KeepsToTheGround) {
    Spawn<NavGround>()->size = {10, 10};
    const Ref<NavAgent> agent = Walker({}, {20, 0, 3});
    Engine::RunFor(5);
    EXPECT_NEAR(At(agent).x, 5, 0.1f);
    EXPECT_TRUE(agent->IsOnGround());
    agent->Warp({30, 0, 0});
    EXPECT_FALSE(agent->IsOnGround());
    agent->Warp({});
    agent->SetEnabled(false);
    EXPECT_FALSE(agent->IsOnGround());
}
