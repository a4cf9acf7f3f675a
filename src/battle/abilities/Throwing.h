#pragma once

#include <functional>

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "engine/tween/Curve.h"

// The path of a thrown object: the straight line, lifted by a curve that runs from 0 to 1.
struct Arc {
    // Keeps the object just in front of its thrower and of what it lands on.
    static constexpr Vec3 kTowardCamera{0, 0, -0.04f};

    Vec3 At(float progress) const;

    Vec3 start{};
    Vec3 target{};
    Curve curve;
    // What the curve is multiplied by.
    float height = 0;
};

// Carries the object along the arc; await it, then let it land. `afterStep` gets each frame's movement, to turn it by.
Routine FlyOnArc(Ref<Transform> body, Arc arc, float seconds, std::function<void(Vec3 movement)> afterStep);
// The same for an object that flies nose first.
Routine FlyOnArc(Ref<Transform> body, Arc arc, float seconds);

// Where a throw leaves the hero.
Vec3 HandPoint(const Hero& hero);
// Turns the hero up and ahead.
void AimForThrow(Hero& hero);

// The state of a hero who throws one thing, or two on a double fire, each at a fire event.
class ThrowingAbilityState : public ActivatedAbilityHeroState {
public:
    // The animations are named `anims` followed by the number of throws in them.
    ThrowingAbilityState(Hero& hero, std::string anims, std::function<void()> throwOne);

    void Begin(HeroState* lastState) override;
    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override;

private:
    virtual std::string AnimationOf(int throws) const { return anims + std::to_string(throws); }
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }

    std::string anims;
    std::function<void()> throwOne;
    int nrOfGrenades = 0;
    int crtGrenade = 0;
};
