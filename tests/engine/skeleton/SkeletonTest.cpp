/*
 * Covers skeletons from their text to the drawn result: loading and its errors, inheritance, bone
 * positions, constraints, skins, and use in templates and on a canvas. Most tests start from the
 * fixture's doll, change its data, pose or surroundings, and compare positions that can be worked
 * out by hand from the bone lengths. Some write a skeleton of their own that extends the doll and
 * build on its bones and animations.
 */
#include "engine/render/RenderTexture.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/CanvasSkeleton.h"
#include "engine/skeleton/SkeletonFixture.h"

using SkeletonTest = SkeletonFixture;

TEST_F(SkeletonTest, FaultsNameTheirFileAndLine) {
    const struct {
        const char *body, *message;
    } cases[] = {
        {"<bone name='a' parent='nobody'/>", "2: <bone>: skeleton \"test/bad\" has no bone \"nobody\""},
        {"<bone name='a' lenght='1'/>", "2: <bone>: there is no attribute \"lenght\""},
        {"<bone name='body' parent='hand'/>", "2: <bone>: a parent has to be defined before"},
        {"<skin name='a'>\n<piece slot='head' sprite='no_such'/></skin>", "3: <piece>"},
        {"<animation name='a'/>\n<animation name='a'/>", "3: <animation>: \"a\" is defined twice"},
        {"<animation name='a'>\narm.rotate 1\n<!-- two\nlines -->\nleg.rotate 1</animation>", "6: a: skeleton"},
        {"<animation name='a'>\narm.spin 1</animation>", "3: a: there is no channel"},
        {"<animation name='a'>arm.rotate 1: 0, 0: 5</animation>", "2: a: the times of keys must not fall"},
        {"<animation name='a'>arm.rotate 0, 5</animation>", "2: a: keys without times need a duration"},
        {"<animation name='a' duration='1'>event 2: X</animation>", "2: a: the time 2 lies outside"},
        {"<animation name='a'>head.show happy</animation>", "2: a: no skin has a piece \"happy\""},
        {"<include file='test/none'/>", "2: <include>"},
    };
    for (const auto& [body, message] : cases) {
        // Every pass writes under the same name, so a failed load must not be remembered for the
        // next one.
        Write("test/bad", fmt::format("<skeleton extends='test/doll'>\n{}</skeleton>", body));
        EXPECT_THAT([] { SkeletonData::Get("test/bad"); },
                    testing::ThrowsMessage<DataError>(testing::HasSubstr(fmt::format("test/bad.xml:{}", message))));
    }
    // A skeleton that extends itself has to end in an error and not in endless loading.
    Write("test/bad", "<skeleton extends='test/bad'/>");
    EXPECT_THROW(SkeletonData::Get("test/bad"), DataError);
}

TEST_F(SkeletonTest, ExtendsIncludesAndBuildsOnPosesAndAnimations) {
    Write("test/moves",
          "<library><animation name='slow' base='swing' duration='2'>prop.move 3 0</animation></library>");
    Write("test/hero", R"(<skeleton extends="test/doll">
        <include file="test/moves"/>
        <bone name="arm" rotation="10"/> <bone name="prop" parent="body"/> <slot name="prop" before="body"/>
        <animation name="wave" duration="2" ease="Linear"> pose 0: -, 50%: raised, 2: - Step </animation>
    </skeleton>)");
    doll = Make("test/hero");
    // An inherited animation is the same object in both skeletons, not a copy.
    EXPECT_EQ(doll->FindAnimation("swing"), SkeletonData::Get("test/doll")->FindAnimation("swing"));
    // Doubling the duration stretches the base animation, so FIRE moves from 0.5 to 1.
    EXPECT_EQ(doll->FindAnimation("slow")->FindEvent("FIRE")->time, 1);
    // The slot was added last but is placed before the body, so it comes first in the drawing
    // order.
    EXPECT_EQ(doll->data()->slots().back().order, 0);

    doll->state().SetAnimation(0, "slow", false);
    doll->Advance(1);
    // Animated rotation adds to the setup value: 10 + 50 = 60. The prop starts at the body's (0,
    // 4) and is moved by 3.
    EXPECT_FLOAT_EQ(ArmAngle(), 60);
    ExpectNear(doll->GetBone("prop").skeletonPosition(), {3, 4});

    doll->state().SetAnimation(0, "wave", false);
    // Sampled every half second. The arm is halfway to the raised pose at 55, then reaches 10 + 90
    // = 100. Step holds that pose, angry face included, until the last key at 2 seconds.
    for (const auto& [angle, face] : {std::pair(55, "head"), {100, "angry"}, {100, "angry"}, {10, "head"}}) {
        doll->Advance(0.5f);
        EXPECT_FLOAT_EQ(ArmAngle(), angle);
        EXPECT_EQ(doll->GetSlot("head").attachment()->name, face);
    }
    // The animation slow belongs to the hero's skeleton, and a doll that does not have it must
    // refuse it.
    EXPECT_THROW(Make("test/doll")->state().SetAnimation(0, doll->FindAnimation("slow"), true), GameError);
}

TEST_F(SkeletonTest, BonesFollowTheObjectTheFlipAndTheAim) {
    doll->transform().SetPosition({100, 0, 5});
    doll->GetBone("arm").SetLocalRotation(90);
    const BoneRef grip = doll->GetBone("grip");
    // The arm points straight up from y = 6 and the grip is 4 units along it, which makes 10, plus
    // the object's place.
    EXPECT_LT(glm::distance(grip.worldPosition(), Vec3(100, 10, 5)), 0.001f);
    doll->SetToSetupPose();
    doll->SetFlipX(true);
    const Ref<BoneFollower> follower =
        Build("<Object name='F'><BoneFollower bone='grip'/></Object>", &doll->gameObject())
            ->GetComponent<BoneFollower>();
    Engine::Step();
    // The flip mirrors the grip's x from 4 to -4, so the follower stands at 100 - 4 and faces
    // left.
    ExpectNear(follower->transform().position(), {96, 6});
    ExpectNear(follower->transform().right(), {-1, 0});

    doll->GetBone("AIM").SetLocalPosition({10, 17});
    Engine::Step();
    // From the head at (0, 7) the target is now 10 across and 10 up, which makes 45 degrees.
    EXPECT_NEAR(doll->GetBone("head").localRotation(), 45, 0.01f);
    // The first bone is the body, so raising it by one in each pose lifts the grip from 6 to 7
    // without adding up over frames.
    doll->onPose.Add([](Pose& pose) { pose.bones[0].position.y += 1; });
    Engine::Step();
    ExpectNear(grip.skeletonPosition(), {-4, 7});

    DestroyImmediate(&doll->gameObject());
    EXPECT_FALSE(grip);
    EXPECT_THROW(grip.worldPosition(), GameError);
}

TEST_F(SkeletonTest, ALimbReachesItsTargetOrPointsAtIt) {
    Write("test/reacher", R"(<skeleton extends="test/doll"><bone name="goal" position="2 7"/>
        <reach name="hold" bone="hand" target="goal" bend="-1"/></skeleton>)");
    // Taken before the data is exchanged, this handle must then lead to the bone of the same name
    // in the new skeleton.
    const BoneRef grip = doll->GetBone("grip");
    doll->SetData(SkeletonData::Get("test/reacher"));
    ExpectNear(grip.skeletonPosition(), {2, 7});
    EXPECT_LT(doll->GetBone("hand").localRotation(), 0);
    // The goal is beyond the limb's 4 units, so it stretches straight up from y = 6 and ends at
    // 10.
    doll->GetBone("goal").SetLocalPosition({0, 50});
    ExpectNear(grip.skeletonPosition(), {0, 10}, 0.01f);
}

TEST_F(SkeletonTest, DrawsCombinedSkinsAndAttachmentsMadeInCode) {
    doll->SetSkin("blue+big");
    const auto weapon = std::make_shared<Attachment>(Attachment{.sprite = Sprite::Get("doll_piece")});
    doll->GetSlot("grip").SetAttachment(weapon);
    // The slot shares the attachment, so a change made after handing it over still counts in the
    // bounds and the drawing.
    weapon->offset = {1, 0};
    // A piece is one unit wide. The doubled head reaches from -1 to 1 and up to 8, the body down
    // to 3.5, and the shifted weapon out to 4 + 1 + 0.5 = 5.5.
    EXPECT_EQ(doll->skeleton().Bounds(), Rect::FromCorners({-1, 3.5f}, {5.5f, 8}));

    RenderTexture target(80, 80);
    Batcher batcher;
    target.Clear(Colors::kBlack);
    RenderTexture::CatchUpAll(batcher);
    target.MakeTarget();
    batcher.BeginPixels(target.size());
    doll->skeleton().Draw(batcher, {}, Affine::From({10, 0}, 0, Vec2(10)));
    batcher.Flush();
    const Bitmap picture = target.Read();
    // Ten pixels to a unit, moved 10 to the right, put the body's (0, 4) at (10, 40). Bitmap rows
    // count from the top, hence 79 minus y.
    EXPECT_EQ(picture.Get(10, 79 - 40), Colors::kBlue);
    // The weapon stays red because the skin's recolouring does not reach attachments made in code.
    EXPECT_EQ(picture.Get(60, 79 - 60), Colors::kRed);
    EXPECT_EQ(picture.Get(40, 79 - 20), Colors::kBlack);

    doll->GetSlot("head").Show("");
    // Changing the skin does not refill a slot that was emptied on purpose. Resetting the slots
    // does, and also removes the weapon.
    doll->SetSkin("");
    EXPECT_EQ(doll->GetSlot("head").attachment(), nullptr);
    doll->SetSlotsToSetupPose();
    EXPECT_EQ(doll->GetSlot("head").attachment()->scale, Vec2(1));
    EXPECT_EQ(doll->GetSlot("grip").attachment(), nullptr);
}

TEST_F(SkeletonTest, StartsAsItsTemplateSays) {
    doll =
        Build("<Object name='D'><WorldSkeleton data='test/doll' skin='big' animation='swing' timeScale='2'/></Object>")
            ->GetComponent<WorldSkeleton>();
    Engine::RunFrames(15);
    // Fifteen frames are a quarter of a second, doubled by the time scale: half of the swing.
    // While disabled, the component stays at that angle.
    EXPECT_NEAR(ArmAngle(), 50, 0.01f);
    EXPECT_EQ(doll->skin().name(), "big");
    doll->SetEnabled(false);
    Engine::RunFrames(5);
    EXPECT_NEAR(ArmAngle(), 50, 0.01f);
}

TEST_F(SkeletonTest, InACanvasItStandsOnThePivotOrFitsTheRectangle) {
    const auto card = Build("<Rect name='Card' size='200 80'><CanvasSkeleton data='test/doll' unitSize='10'/></Rect>")
                          ->GetComponent<CanvasSkeleton>();
    // The skeleton's origin stands on the pivot, and the head is 7 units of 10 above it.
    ExpectNear(card->GetBone("head").skeletonPosition(), {0, 70});
    card->fit = true;
    // The drawn pieces measure 1 by 4 units. Height is the tighter limit, 80 / 4 = 20 per unit, so
    // they fill 20 by 80 around the centre.
    EXPECT_EQ(card->DrawnBounds(), Rect::FromCorners({-10, -40}, {10, 40}));
}
