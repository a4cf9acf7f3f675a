/*
 * Sets up the art, the skeleton text and a spawned doll that the skeleton tests share. SetUp
 * registers the picture first, then the skeleton, and only then makes the doll from both. Tests
 * can write further skeletons that extend this one, so a change to its numbers shifts expected
 * values in many tests.
 */
#pragma once

#include "engine/skeleton/WorldSkeleton.h"
#include "support/EngineTest.h"

// Gives tests a small puppet, "test/doll", and a way to write others.
class SkeletonFixture : public EngineTest {
protected:
    void SetUp() override {
        Assets::Provide("art/test/doll_piece.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">
            <rect width="32" height="32" fill="#ff0000"/></svg>)");
        // A sprite loaded by an earlier test may still be there, and is then used again.
        if (!Sprite::Find("doll_piece")) Sprite::LoadFile("art/test/doll_piece.svg");
        // At rest the head is at (0, 7), the arm at (0, 6) and the grip at (4, 6). AIM stands
        // level with the head, so the aim leaves it unturned until a test moves the target.
        Write("test/doll", R"(<skeleton>
          <bone name="body" position="0 4" tip="0 3" radius="1">
            <bone name="head" position="0 3" tip="0 2" radius="1"/>
            <bone name="arm" position="0 2" tip="2 0" radius="0.3">
              <bone name="hand" position="2 0" tip="2 0" radius="0.3"><bone name="grip" position="2 0"/></bone>
            </bone>
          </bone>
          <bone name="AIM" position="10 7"/>
          <slot name="body"/> <slot name="head"/> <slot name="grip"/>
          <aim name="look" bone="head" target="AIM"/>
          <skin name="default" pieces="body=doll_piece head=doll_piece head:angry=doll_piece"/>
          <skin name="blue" colors="#ff0000=#0000ff"/>
          <skin name="big"><piece slot="head" sprite="doll_piece" scale="2"/></skin>
          <pose name="raised"> arm.rotate 90; head.show angry </pose>
          <animation name="swing" duration="1" ease="Linear">
            arm.rotate 0, 100
            event 0: BEGIN, 0.5: FIRE, 1: LAST
          </animation>
          <animation name="hold" duration="1"> arm.rotate 40; body.move 1 0 </animation>
        </skeleton>)");
        doll = Make("test/doll");
    }

    static void Write(std::string_view name, std::string xml) {
        Assets::Provide(fmt::format("skeletons/{}.xml", name), std::move(xml));
    }
    static Ref<WorldSkeleton> Make(std::string_view name) {
        const Ref<WorldSkeleton> made = Spawn<WorldSkeleton>();
        made->SetData(SkeletonData::Get(name));
        // Without a default mix a new animation shows in full at once; tests that want a blend ask
        // for it.
        made->state().defaultMix = 0;
        return made;
    }
    // Compares the distance between the points, so rounding in either coordinate is tolerated.
    static void ExpectNear(Vec2 actual, Vec2 expected, float within = 0.001f) {
        EXPECT_LT(glm::distance(actual, expected), within) << ToText(actual) << " is not " << ToText(expected);
    }
    // Measured against the body, in degrees, and zero in the setup pose.
    float ArmAngle() const { return doll->GetBone("arm").localRotation(); }

    Ref<WorldSkeleton> doll;
};
