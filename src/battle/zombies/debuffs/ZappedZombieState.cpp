#include "battle/zombies/debuffs/ZappedZombieState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/zombies/states/IdleZombieState.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "core/util/RandomLists.h"
#include "engine/skeleton/WorldSkeleton.h"

namespace {

constexpr float kZapDamageShare = 0.25f;
constexpr float kZapFlashInterval = 0.2f;

}  // namespace

ZappedZombieState::ZappedZombieState(Zombie& zombie)
    : StoppingZombieState(zombie, ZombieDebuff::Zapped), poses(GetAnimations(animations.zapAnimation)) {}

void ZappedZombieState::Begin() {
    StoppingZombieState::Begin();
    zombie.stateBeforeStop = zombie.walk.get();
    zombie.ChangeState(*zombie.idle);
    for (const Animation* pose : poses) {
        const TrackRef track = tracks().SetAnimation(ZombieAnimLayers::Modifiers + poseTracks.count(), pose, true);
        track->alpha = track->mixDuration = 0;
        poseTracks.push_back(track);
    }
    // Neighbours that are zapped together should not jerk in step.
    flashTimer = Random::Range(0.f, kZapFlashInterval);
    bleedAmount = sourceHero ? sourceHero->GetCurrentDamage(&zombie) * kZapDamageShare : GVNumber::Zero;
    ticker.Restart();
}

void ZappedZombieState::Update(float dt) {
    flashTimer -= dt;
    if (flashTimer <= 0) Flash();
    if (ticker.IsDue(dt)) DamageTicker::Deal(zombie, bleedAmount, sourceHero);
    StoppingZombieState::Update(dt);
}

void ZappedZombieState::Flash() {
    flashTimer = kZapFlashInterval;
    for (const TrackRef& track : poseTracks) track->alpha = 0;
    RandomItem(poseTracks)->alpha = 1;
    zombie.skeleton->material().SetFloat("_zapFactor", 1);
}

void ZappedZombieState::End() {
    for (const TrackRef& track : poseTracks) tracks().ClearTrack(track->track());
    poseTracks.clear();
    zombie.skeleton->material().SetFloat("_zapFactor", 0);
    StoppingZombieState::End();
}
