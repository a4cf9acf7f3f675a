/*
 * Plays the puppet's animations on tracks and checks both the arm's angle and the order of the
 * notices sent to listeners. The fixture subscribes to the state's start, complete, end and event
 * signals, and HeardIn advances the doll and returns what was heard meanwhile. Most expected
 * angles follow from swing, which turns the arm by 100 degrees in one second, and hold, which
 * keeps it at 40.
 */
#include "engine/base/Strings.h"
#include "engine/skeleton/SkeletonFixture.h"

class AnimationStateTest : public SkeletonFixture {
protected:
    void SetUp() override {
        // The doll has to exist before its state can be listened to.
        SkeletonFixture::SetUp();
        state().onStart.Add([this](TrackRef entry) { heard.push_back(fmt::format("start:{}", entry->name())); });
        state().onComplete.Add([this](TrackRef entry) { heard.push_back(fmt::format("done:{}", entry->name())); });
        state().onEnd.Add([this](TrackRef entry) { heard.push_back(fmt::format("end:{}", entry->name())); });
        state().onEvent.Add([this](TrackRef, const AnimationEvent& event) { heard.push_back(event.name); });
    }

    AnimationState& state() { return doll->state(); }
    // Empties the list as it reads it, so each call reports its own stretch of time only. The
    // empty animation has no name and shows up as a bare "start:".
    std::string HeardIn(float seconds) {
        doll->Advance(seconds);
        return Strings::Join(std::exchange(heard, {}), " ");
    }

    List<std::string> heard;
};

TEST_F(AnimationStateTest, ALoopRaisesEveryMomentOnceHoweverLongTheFrame) {
    state().SetAnimation(0, "swing", true)->onStart.Add([this](TrackRef) { heard.push_back("own"); });
    // The entry's own start handler runs before those of the whole state.
    EXPECT_EQ(HeardIn(0), "own start:swing BEGIN");
    EXPECT_EQ(HeardIn(0), "");
    EXPECT_EQ(HeardIn(0.5f), "FIRE");
    // From 0.5 to 2.25 the loop passes its end twice, at 1 and 2, and stops a quarter into the
    // third round, at 25 degrees.
    EXPECT_EQ(HeardIn(1.75f), "LAST done:swing BEGIN FIRE LAST done:swing BEGIN");
    EXPECT_FLOAT_EQ(ArmAngle(), 25);
}

TEST_F(AnimationStateTest, TheQueueFollowsOnAndAnEmptyAnimationClearsTheTrack) {
    state().SetAnimation(0, "hold", false);
    const TrackRef queued = state().AddAnimation(0, "swing", false);
    state().AddEmptyAnimation(0, 0.5f);
    // The queued animation takes over the 0.25 seconds left after hold, but its BEGIN is raised
    // only by the next advance.
    EXPECT_EQ(HeardIn(1.25f), "start:hold done:hold end:hold start:swing");
    EXPECT_FLOAT_EQ(queued->time(), 0.25f);
    EXPECT_EQ(HeardIn(0.75f), "BEGIN FIRE LAST done:swing end:swing start:");
    HeardIn(0.25f);
    // Halfway through the 0.5 second mix to nothing, half of swing's final 100 degrees is left.
    // When the mix ends the track is empty.
    EXPECT_FLOAT_EQ(ArmAngle(), 50);
    HeardIn(0.25f);
    EXPECT_FALSE(state().GetCurrent(0));
    EXPECT_FLOAT_EQ(ArmAngle(), 0);
    EXPECT_TRUE(queued->hasEnded());
    EXPECT_THROW(state().GetCurrent(0)->time(), GameError);
}

TEST_F(AnimationStateTest, TracksLayerMixAndAdd) {
    state().SetAnimation(0, "hold", true);
    const TrackRef over = state().SetAnimation(10, "swing", false);
    doll->Advance(1);
    EXPECT_FLOAT_EQ(ArmAngle(), 100);
    ExpectNear(doll->GetBone("body").localPosition(), {1, 4});
    over->alpha = 0.5f;
    doll->Advance(0);
    // Halfway from 40 to 100 is 70. Additive instead puts half of 100 on top of 40, which gives
    // 90.
    EXPECT_FLOAT_EQ(ArmAngle(), 70);
    over->additive = true;
    doll->Advance(0);
    EXPECT_FLOAT_EQ(ArmAngle(), 90);

    state().ClearTrack(10);
    EXPECT_FLOAT_EQ(ArmAngle(), 90) << "the pose is that of the last update";
    state().SetAnimation(0, "swing", false)->mixDuration = 1;
    doll->Advance(0.25f);
    EXPECT_FLOAT_EQ(ArmAngle(), 40 * 0.75f + 25 * 0.25f);
    // Only hold moves the body, so its shift of 1 fades with hold's remaining weight, 0.75.
    ExpectNear(doll->GetBone("body").localPosition(), {0.75f, 4});
}

TEST_F(AnimationStateTest, SettingTheTimePosesWithoutEventsAndAllowsPlayingBackwards) {
    const TrackRef entry = state().SetAnimation(0, "swing", false);
    // Jumping to 0.5 passes over BEGIN and FIRE without raising them.
    entry->SetTime(0.5f);
    EXPECT_EQ(HeardIn(0), "start:swing");
    EXPECT_FLOAT_EQ(ArmAngle(), 50);
    entry->timeScale = -1;
    EXPECT_EQ(HeardIn(0.25f), "");
    EXPECT_FLOAT_EQ(ArmAngle(), 25);
}

TEST_F(AnimationStateTest, AHandlerMayReplaceItsOwnTrack) {
    state().SetAnimation(0, "swing", true)->onEvent.Add([this](TrackRef, const AnimationEvent& event) {
        if (event.name != "FIRE") return;
        state().ClearTracks();
        state().SetAnimation(0, "hold", false);
        doll->Advance(0);
        EXPECT_FLOAT_EQ(ArmAngle(), 40);
    });
    // The rest of the 3 seconds is dropped with the replaced entry: hold begins at 0 and completes
    // only in the next call.
    EXPECT_EQ(HeardIn(3), "start:swing BEGIN FIRE end:swing start:hold");
    EXPECT_EQ(HeardIn(1), "done:hold");
}

TEST_F(AnimationStateTest, AHandlerMayThrowSwapTheDataOrDestroyTheObject) {
    const Ref<WorldSkeleton> next = Make("test/doll");
    const TrackRef bystander = next->state().SetAnimation(0, "hold", true);
    const TrackRef entry = state().SetAnimation(0, "swing", true);
    entry->onStart.Add([](TrackRef) { throw GameError("broken"); });
    entry->onEvent.Add([this](TrackRef, const AnimationEvent&) {
        doll->SetData(nullptr);
        DestroyImmediate(&doll->gameObject());
    });
    Engine::RunFrames(2);
    EXPECT_FALSE(doll);
    // The one error is the throw from onStart, which does not keep BEGIN from reaching the event
    // handler. The entry stays readable after its doll is gone, and the other doll misses no
    // frame.
    EXPECT_EQ(Errors::Take().size(), 1u);
    EXPECT_EQ(entry->name(), "swing");
    EXPECT_FLOAT_EQ(bystander->time(), 2 * Engine::kFrameSeconds);
}
