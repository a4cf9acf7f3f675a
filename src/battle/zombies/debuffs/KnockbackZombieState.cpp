#include "battle/zombies/debuffs/KnockbackZombieState.h"

#include "battle/zombies/Zombie.h"
#include "engine/physics/NavAgent.h"
#include "engine/skeleton/AnimationState.h"
#include "engine/tween/Ease.h"

KnockbackZombieState::KnockbackZombieState(Zombie& zombie)
    : ZombieAdditiveState(zombie, ZombieDebuff::Knocked_Back),
      knockbackForwardAnim(GetAnimation(animations.knockFront)),
      knockbackBackwardAnim(GetAnimation(animations.knockBack)) {}

void KnockbackZombieState::Begin() {
    start = zombie.transform().position();
    offset = zombie.knockbackOffset;
    slideSeconds = std::max(std::sqrt(glm::length(offset)) / 5, 0.01f);
    elapsed = 0;
    const Animation* animation = offset.x < 0 ? knockbackForwardAnim : knockbackBackwardAnim;
    track = tracks().SetAnimation(ZombieAnimLayers::Additive, animation, false);
    track->timeScale = track->mixDuration = 0;
    duration = track->duration();
    zombie.agent->SetEnabled(false);
}

// After the agents have moved, so that the slide has the last word.
void KnockbackZombieState::LateUpdate(float dt) {
    if (elapsed >= slideSeconds) return;
    elapsed += dt;
    const float progress = Math::Clamp01(elapsed / slideSeconds);
    zombie.transform().SetPosition(start + offset * ApplyEase(Ease::OutQuart, progress));
    track->SetTime(track->duration() * progress);
}

// A zombie that walks switches its agent back on by itself.
void KnockbackZombieState::End() {
    tracks().ClearTrack(ZombieAnimLayers::Additive);
}
