/*
 * Moves heroes into, through and out of the battle. The shared base plays the walk cycle and ties
 * its rate to the speed; the states differ in what they move. The entering one steps the local
 * position towards the slot and then asks for the default state. The running one steps the world
 * position and stays where it ends. The walking one leaves the body in place and takes its speed
 * from the background, and the winning one only loops an animation.
 */
#include "battle/combat/heroes/states/MovingHeroStates.h"

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/scenery/BackgroundChooser.h"
#include "engine/base/Random.h"
#include "engine/skeleton/WorldSkeleton.h"

namespace {

// Each is a range to draw from.
constexpr Vec2 kEntryDistance{15, 25};
constexpr Vec2 kEntrySpeed{18, 24};
constexpr Vec2 kRunSpeed{20, 32};
constexpr float kArrivalDistance = 0.1f;
constexpr float kRunDistance = 60;

float DrawFrom(Vec2 range) {
    return Random::Range(range.x, range.y);
}

}  // namespace

MovingHeroState::MovingHeroState(Hero& hero, int trackIndex)
    : HeroState(hero, trackIndex), walkAnimation(skeleton().FindAnimation(_heroAnims->walk)) {}

void MovingHeroState::StartWalking(float unitsPerSecond) {
    track = Play(walkAnimation, true);
    SetSpeed(unitsPerSecond);
}

// Needs the track that StartWalking sets. The cycle fits runUnitsPerSecond at its natural rate: if
// that is 16, a speed of 24 gives a time scale of 1.5.
void MovingHeroState::SetSpeed(float unitsPerSecond) {
    speed = unitsPerSecond;
    track->timeScale = speed / _heroAnims->runUnitsPerSecond;
}

void MovingHeroState::Face(float direction) const {
    Vec3 scale = _hero->transform().localScale();
    // Only the sign comes from the direction, so the size survives and a repeated call does not
    // flip the hero back: -1.2 with direction 1 becomes 1.2.
    scale.x = std::copysign(scale.x, direction);
    _hero->transform().SetLocalScale(scale);
}

void StartHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    _hero->HideAllWeapons(true);
    // RunHeroState leaves the hero mirrored to the left.
    Face(1);
    startPos = Vec3(0);
    // With 15 to 25 units to go at 18 to 24 a second, the entry takes between about 0.6 and 1.4
    // seconds.
    _hero->transform().SetLocalPosition({-DrawFrom(kEntryDistance), 0, 0});
    skeleton().SetToSetupPose();
    StartWalking(DrawFrom(kEntrySpeed));
    if (_hero->specialWeapon) _hero->specialWeapon->ResetReloadCounter();
}

void StartHeroState::Update(float dt) {
    Transform& body = _hero->transform();
    body.SetLocalPosition(Math::MoveTowards(body.localPosition(), startPos, speed * dt));
    if (glm::distance(body.localPosition(), startPos) < kArrivalDistance) _hero->ChangeToDefaultState();
}

void StartHeroState::End(HeroState* nextState) {
    HeroState::End(nextState);
    // Closes the last gap below kArrivalDistance, and puts the hero into the slot when the walk is
    // cut short.
    _hero->transform().SetLocalPosition(Vec3(0));
}

void WalkHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    _hero->HideAllWeapons(true);
    skeleton().state().SetEmptyAnimations();
    skeleton().SetToSetupPose();
    StartWalking(BackgroundChooser::instance()->backgroundSpeed);
    _hero->currentTarget = nullptr;
    _hero->followTarget = nullptr;
}

void WalkHeroState::Update(float) {
    // Read anew each frame, so that the legs keep up when the scenery changes its speed. At 0 they
    // stand still.
    SetSpeed(BackgroundChooser::instance()->backgroundSpeed);
}

void WalkHeroState::LateUpdate(float) {
    _hero->LookAtTarget(false);
}

void RunHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    // Counted from wherever the hero stands. At 20 to 32 units a second the run takes about 1.9 to
    // 3 seconds.
    startPos = _hero->transform().position() - Vec3(kRunDistance, 0, 0);
    Face(-1);
    if (_hero->activatedState) _hero->activatedState->StopAllParticles(true);
    // Has to precede StartWalking, whose animation it would otherwise clear.
    skeleton().state().SetEmptyAnimations();
    StartWalking(DrawFrom(kRunSpeed));
    _hero->HideAllWeapons(true);
    _hero->common->HideAll();
}

void RunHeroState::Update(float dt) {
    Transform& body = _hero->transform();
    body.SetPosition(Math::MoveTowards(body.position(), startPos, speed * dt));
}

WinHeroState::WinHeroState(Hero& hero, int trackIndex)
    : HeroState(hero, trackIndex), winAnimation(skeleton().FindAnimation(_heroAnims->win)) {}

void WinHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    _hero->HideAllWeapons(true);
    Play(winAnimation, true);
}
