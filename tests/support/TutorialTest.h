#pragma once

#include "engine/input/Input.h"
#include "support/BattleTest.h"
#include "tutorial/FTUEManager.h"

// The base of tests that follow the storyteller's finger.
class TutorialTest : public BattleTest {
protected:
    static int Step(std::string_view line) { return static_cast<int>(FTUEManager::instance()->StepOf(line)); }

    // Drags what a masked lesson points at, in place of tapping it, as far as it goes. It has to come back.
    static void SlipOffTarget() {
        const FTUEui& lesson = *FTUEui::mapInstance();
        for (const Vec2& slip : {Vec2(0, 600), Vec2(0, -600), Vec2(400, 0), Vec2(-400, 0)}) {
            const GameObject* target = lesson.pointedObject();
            if (!target || !lesson.gameObject().Find("Mask")->activeSelf()) return;
            const std::string path = target->path();
            const Vec2 point = target->rectTransform().WorldBounds().center();
            InputFeed::PressPointer(point);
            RunFrame();
            InputFeed::MovePointer(point + slip);
            RunFrame();
            InputFeed::ReleasePointer(point + slip);
            RunFor(1);
            EXPECT_TRUE(lesson.IsShowing()) << path;
        }
    }
};
