#include "engine/input/Input.h"

#include "support/EngineTest.h"

using InputTest = EngineTest;

TEST_F(InputTest, TwoTapsWithinOneFrameAreBothSeen) {
    for (const Vec2& point : {Vec2(10, 10), Vec2(50, 50)}) {
        InputFeed::PressPointer(point);
        InputFeed::ReleasePointer(point + 1.f);
    }
    const std::pair<TouchPhase, Vec2> expected[] = {{TouchPhase::Began, {10, 10}},
                                                    {TouchPhase::Ended, {11, 11}},
                                                    {TouchPhase::Began, {50, 50}},
                                                    {TouchPhase::Ended, {51, 51}}};
    for (const auto& [phase, position] : expected) {
        Engine::Step();
        ASSERT_TRUE(Input::touch());
        EXPECT_EQ(Input::touch()->phase, phase);
        EXPECT_EQ(Input::touch()->position, position);
    }
    Engine::Step();
    EXPECT_FALSE(Input::touch());
}

TEST_F(InputTest, AStrayReleaseIsNoTouchAndKeysLastOneFrame) {
    InputFeed::ReleasePointer({5, 5});
    InputFeed::PressBack();
    InputFeed::Type("a");
    Engine::Step();
    EXPECT_FALSE(Input::touch());
    EXPECT_TRUE(Input::backPressed());
    EXPECT_EQ(Input::keystrokes().size(), 1u);
    Engine::Step();
    EXPECT_FALSE(Input::backPressed());
    EXPECT_TRUE(Input::keystrokes().empty());
}
