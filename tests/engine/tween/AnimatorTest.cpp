#include "engine/tween/Animator.h"

#include "engine/text/WorldLabel.h"
#include "support/EngineTest.h"

class Saucer : public Component {
public:
    void Fire() { ++shots; }
    void Hide() { gameObject().SetActive(false); }

    int shots = 0;
};
REGISTER_COMPONENT(Saucer)
REGISTER_ACTIONS(Saucer, Fire, Hide)

class AnimatorTest : public EngineTest {
protected:
    static void Pass(int quarterSeconds) {
        for (int step = 0; step < quarterSeconds; ++step) Engine::Step(0.25f);
    }

    Ref<GameObject> object = Build(R"xml(
        <Object><Saucer/>
          <Animator initialState="hover">
            <clips>
              <Clip name="hover" loop="true"><tracks><Track target="Body" y="0 0, 1 4"/></tracks></Clip>
              <Clip name="fire" next="hover">
                <tracks><Track target="Body" color="0 #000, 1 #fff" active="0 1, 0.5 0, 1 1"/></tracks>
                <moments><Moment time="0" call="Fire"/><Moment time="0.75" call="Fire"/></moments>
              </Clip>
              <Clip name="leave"><moments><Moment time="1" call="Hide"/></moments></Clip>
            </clips>
            <transitions>
              <Transition to="fire" trigger="FIRE"/>
              <Transition from="hover" to="leave" parameter="Mood" equals="2" atEnd="true"/>
            </transitions>
          </Animator>
          <Object name="Body" pos="3 0"><WorldLabel/></Object>
        </Object>)xml");
    Ref<Animator> animator = object->GetComponent<Animator>();
    Ref<Saucer> saucer = object->GetComponent<Saucer>();
    Ref<GameObject> body = object->Find("Body");
};

TEST_F(AnimatorTest, LoopsAtItsSpeedHoweverOftenItIsToldToPlay) {
    animator->SetSpeed(0.5f);
    for (int step = 0; step < 10; ++step) {
        animator->Play("hover");
        Pass(1);
    }
    EXPECT_EQ(body->transform().localPosition(), Vec3(3, 1, 0));
    EXPECT_THROW(animator->Play("dance"), GameError);
    EXPECT_THROW(animator->SetTrigger("DANCE"), GameError);
}

TEST_F(AnimatorTest, ATriggerSetInEveryFramePlaysItsClipOnce) {
    for (int step = 0; step < 3; ++step) {
        animator->SetTrigger("FIRE");
        Pass(1);
    }
    EXPECT_FALSE(body->activeSelf());
    EXPECT_EQ(body->GetComponent<WorldLabel>()->color().r, 0.75f);
    Pass(3);
    EXPECT_EQ(saucer->shots, 2);
    EXPECT_EQ(animator->state(), "hover");
    EXPECT_TRUE(body->activeSelf());
}

TEST_F(AnimatorTest, SeekingCallsThePassedMomentsButStartingLateDoesNot) {
    animator->Play("fire", 0.5f);
    animator->Seek(1);
    Pass(1);
    EXPECT_EQ(saucer->shots, 1);
}

TEST_F(AnimatorTest, WaitsForTheEndOfAClipAndStartsOverAfterAMomentHidesIt) {
    animator->SetInteger("Mood", 2);
    Pass(3);
    EXPECT_EQ(animator->state(), "hover");
    Pass(2);
    EXPECT_EQ(animator->state(), "leave");
    Pass(4);
    EXPECT_FALSE(object->activeSelf());
    object->SetActive(true);
    EXPECT_TRUE(animator->IsPlaying("hover"));
}
