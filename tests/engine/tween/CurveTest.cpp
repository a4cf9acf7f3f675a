#include "engine/tween/Curve.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/Fields.h"

TEST(Curve, EvaluatesEveryTextFormAndWritesItBack) {
    const struct {
        const char* text;
        float time;
        float expected;
    } cases[] = {{"", 1, 0},
                 {"2.5", 9, 2.5f},
                 {"InQuad", 0.5f, 0.25f},
                 {"InOutCubic", 0.75f, 0.9375f},
                 {"4 0, 0 0, 2 10", 3, 5},
                 {"0 0, 2 8 OutQuad", 1, 6},
                 {"0 0 0 0, 2 4 4 4", 1, 1},
                 {"0 1, 2 5", 3, 5},
                 {"0 1, 2 5", -1, 1},
                 {"0 1, 2 5, extend", 3, 7},
                 {"0 1, 2 5, loop", 2.5f, 2},
                 {"0 1, 2 5, pingpong", 2.5f, 4},
                 {"0 0, 1 0, 1 9, 2 9", 1, 9}};
    for (const auto& each : cases) {
        const auto curve = ParseAs<Curve>(each.text);
        EXPECT_FLOAT_EQ(curve.Evaluate(each.time), each.expected) << each.text;
        EXPECT_EQ(ParseAs<Curve>(ToText(curve)), curve) << each.text;
    }
}

TEST(Curve, RejectsBrokenText) {
    for (const char* text : {"Bouncy", "0 0, 1", "0 0, 1 1 Bouncy", "0 0, 1 1 2", "0 x"}) {
        EXPECT_THROW(ParseAs<Curve>(text), GameError) << text;
    }
}

TEST(Ease, EveryEaseMeetsItsEndsWithoutAJump) {
    for (const Ease ease : EnumValues<Ease>()) {
        EXPECT_NEAR(ApplyEase(ease, 0.0001f), 0, 0.02f) << EnumName(ease);
        EXPECT_NEAR(ApplyEase(ease, 0.9999f), 1, 0.02f) << EnumName(ease);
    }
}
