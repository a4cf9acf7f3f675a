#include "engine/tween/Tween.h"

#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "support/EngineTest.h"

class TweenTest : public EngineTest {
protected:
    Tween MoveTo(float x, float seconds = 1) { return Tween::LocalMoveX(place, x, seconds).SetEase(Ease::Linear); }
    Callback Note(char letter) {
        return [this, letter] { notes += letter; };
    }
    float x() const { return place->localPosition().x; }
    static void Pass(int quarterSeconds) {
        for (int step = 0; step < quarterSeconds; ++step) Engine::Step(0.25f);
    }

    Ref<GameObject> object = GameObject::Create("Mover");
    Ref<Transform> place = &object->transform();
    std::string notes;
};

TEST_F(TweenTest, ReadsItsStartAfterTheDelayAndIsGoneOnceComplete) {
    const Tween tween = MoveTo(10).SetDelay(0.5f).OnComplete(Note('c'));
    Pass(1);
    place->SetLocalPosition({2, 7, 0});
    Pass(3);
    EXPECT_EQ(place->localPosition(), Vec3(6, 7, 0));
    EXPECT_EQ(tween.elapsed(), 0.5f);
    Pass(4);
    EXPECT_FALSE(tween.Restart().active());
    EXPECT_EQ(x(), 10);
    EXPECT_EQ(notes, "c");
}

TEST_F(TweenTest, PlaysFromAValueAndLoopsBackAndForth) {
    MoveTo(8).From().SetLoops(Tween::kForever, LoopKind::Yoyo);
    EXPECT_EQ(x(), 8);
    for (const float expected : {2.f, 4.f, 6.f, 0.f, 6.f, 4.f}) {
        Pass(3);
        EXPECT_EQ(x(), expected);
    }
}

TEST_F(TweenTest, SequenceChainsRewindsAndReplays) {
    const Tween sequence = Tween::Sequence(place)
                               .Append(MoveTo(4))
                               .AppendCall(Note('b'))
                               .Append(MoveTo(12))
                               .InsertCall(0, Note('a'))
                               .PrependWait(0.5f)
                               .OnComplete(Note('c'))
                               .KeepAlive();
    Pass(8);
    EXPECT_EQ(x(), 8);
    sequence.Rewind();
    Pass(2);
    EXPECT_EQ(x(), 0);
    sequence.Restart();
    Pass(12);
    EXPECT_EQ(x(), 12);
    EXPECT_EQ(notes, "ababc");
    EXPECT_TRUE(sequence.IsDone() && sequence.active());

    sequence.Restart().Complete();
    EXPECT_EQ(x(), 12);
    EXPECT_EQ(notes, "ababcc");
}

TEST_F(TweenTest, LoopsShorterThanAFrameMissNoCall) {
    Tween::Sequence(place).AppendCall(Note('a')).AppendWait(0.1f).AppendCall(Note('b')).SetLoops(3);
    Pass(2);
    EXPECT_EQ(notes, "ababab");
}

TEST_F(TweenTest, CallbacksMayKillOrRestartTheirOwnTween) {
    const Tween killed = Tween::Sequence(place);
    killed.AppendCall([&] { killed.Kill(); }).AppendCall(Note('x')).OnComplete(Note('y'));
    const Tween again = MoveTo(4, 0.5f);
    again.OnComplete([&] { again.Restart(); });
    Pass(3);
    EXPECT_EQ(notes, "");
    EXPECT_EQ(x(), 2);
}

TEST_F(TweenTest, EndsWithItsTargetOrAnError) {
    const Tween other = MoveTo(1).OnComplete(Note('x'));
    const Tween faulty = MoveTo(1).OnUpdate([] { throw GameError("broken"); });
    Pass(2);
    EXPECT_EQ(Errors::Take().size(), 1u);
    EXPECT_FALSE(faulty);
    EXPECT_TRUE(other.playing());
    Destroy(object);
    Pass(4);
    EXPECT_TRUE(other.IsDone());
    EXPECT_EQ(notes, "");
}

TEST_F(TweenTest, OnlyUnscaledTweensRunWhileTimeStandsStill) {
    int64_t shown = 0;
    Time::SetScale(0);
    MoveTo(5);
    Tween::Integer(place, 0, INT64_MAX - 1, 1, [&](int64_t value) { shown = value; }).Unscaled();
    Pass(4);
    EXPECT_EQ(x(), 0);
    EXPECT_EQ(shown, INT64_MAX - 1);
}

TEST_F(TweenTest, OverlappingPunchesLeaveTheScaleAsItWas) {
    for (int tap = 0; tap < 4; ++tap) {
        Tween::PunchScale(place, Vec3(0.3f), 0.3f);
        Engine::RunFrames(3);
        EXPECT_GT(place->localScale().x, 1.2f);
    }
    Engine::RunFor(1);
    EXPECT_EQ(place->localScale(), Vec3(1));
}

Routine JumpAndNote(Ref<Transform> place, std::string* notes) {
    co_await Tween::Jump(place, {8, 0, 0}, 1, 3);
    *notes = "landed";
}

TEST_F(TweenTest, AJumpCanBeAwaited) {
    place->StartRoutine(JumpAndNote(place, &notes));
    Pass(2);
    EXPECT_EQ(place->position(), Vec3(4, 3, 0));
    EXPECT_EQ(notes, "");
    Pass(3);
    EXPECT_EQ(notes, "landed");
}

TEST_F(TweenTest, ChangesLooksRectanglesAndRotations) {
    const auto panel = Build("<Rect><Image/><CanvasGroup/></Rect>");
    const auto image = panel->GetComponent<Image>();
    const auto sprite = Spawn<SpriteRenderer>();
    Tween::Tint(image, Colors::kBlack, 1);
    Tween::Fill(*image, 0, 1);
    Tween::Fade(panel->GetComponent<CanvasGroup>(), 0, 1);
    Tween::Fade(sprite.get(), 0, 1);
    Tween::AnchoredMoveX(panel->rectTransform(), 400, 1);
    Tween::Rotate(place, {0, 0, 120}, 1);
    Pass(2);
    EXPECT_EQ(image->color(), (Color{0.25f, 0.25f, 0.25f, 1}));
    EXPECT_EQ(image->fillAmount(), 0.25f);
    EXPECT_EQ(panel->GetComponent<CanvasGroup>()->alpha(), 0.25f);
    EXPECT_EQ(sprite->color, Colors::kWhite.WithAlpha(0.25f));
    EXPECT_EQ(panel->rectTransform().anchoredPosition(), Vec2(300, 0));
    EXPECT_NEAR(place->right().y, 1, 0.001f);
}
