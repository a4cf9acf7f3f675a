/*
 * Moves thrown objects along a lifted line and runs the hero state that releases them. The state
 * picks one or two throws when it begins, and calls the ability's throwOne at each fire event.
 * FlyOnArc then carries a body frame by frame.
 */
#include "battle/abilities/Throwing.h"

#include "engine/skeleton/Pose.h"
#include "engine/skeleton/WorldSkeleton.h"

Vec3 Arc::At(float progress) const {
    // From x 0 to x 20 with height 10, progress 0.5 and a curve value of 1 give x 10, lifted by
    // 10.
    return glm::mix(start, target, progress) + kTowardCamera + Vec3(0, curve.Evaluate(progress) * height, 0);
}

Routine FlyOnArc(Ref<Transform> body, Arc arc, float seconds, std::function<void(Vec3 movement)> afterStep) {
    Vec3 previous = arc.At(0);
    // The flight time must be above zero, as it divides. Frames rarely hit the end exactly: at 0.3
    // s a frame, a flight of 1 s stops at progress 0.9.
    for (float elapsed = 0; elapsed <= seconds; elapsed += Time::delta()) {
        const Vec3 position = arc.At(elapsed / seconds);
        body->SetPosition(position);
        afterStep(position - std::exchange(previous, position));
        co_await NextFrame();
    }
}

Routine FlyOnArc(Ref<Transform> body, Arc arc, float seconds) {
    return FlyOnArc(body, std::move(arc), seconds, [body](Vec3 movement) {
        body->SetEulerAngles({0, 0, DegreesOf(Vec2(movement))});
    });
}

Vec3 HandPoint(const Hero& hero) {
    return hero.skeleton->GetBone("hand23").worldPosition();
}

void AimForThrow(Hero& hero) {
    constexpr Vec3 kUpAndAhead{15, 15, 0};
    constexpr float kAnyAngle = 360;
    hero.LookAtTarget(hero.transform().position() + kUpAndAhead, kAnyAngle);
}

ThrowingAbilityState::ThrowingAbilityState(Hero& hero, std::string anims, std::function<void()> throwOne)
    : ActivatedAbilityHeroState(hero), anims(std::move(anims)), throwOne(std::move(throwOne)) {}

void ThrowingAbilityState::Begin(HeroState* lastState) {
    ActivatedAbilityHeroState::Begin(lastState);
    nrOfGrenades = baseAbility->CheckIfDoubleFireAbility() ? 2 : 1;
    crtGrenade = 0;
    PlayAlone(AnimationOf(nrOfGrenades));
    AimForThrow(*_hero);
}

void ThrowingAbilityState::ProcessEvent(TrackRef entry, const AnimationEvent& event) {
    ActivatedAbilityHeroState::ProcessEvent(entry, event);
    // Fire events beyond the chosen count are ignored.
    if (event.name != _heroEvents->fire || crtGrenade >= nrOfGrenades) return;
    ++crtGrenade;
    throwOne();
}
