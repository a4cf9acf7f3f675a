/*
 * Gives states and debuffs their way to the skeleton, and states a default reaction to a hit. Hit
 * starts the flinch on a track of its own, Update shapes its strength, and StopFlinching clears it
 * and forgets the track.
 */
#include "battle/zombies/states/ZombieState.h"

#include <numbers>

#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/WorldSkeleton.h"

namespace {

constexpr float kFlinchSeconds = 0.2333f;

}  // namespace

// The skeleton and the ZombieAnimations component must exist before a state is built, because the
// constructors look up their animations at once.
ZombiePart::ZombiePart(Zombie& zombie) : zombie(zombie), animations(*zombie.GetComponent<ZombieAnimations>()) {}

const Animation* ZombiePart::GetAnimation(std::string_view name) const {
    return zombie.skeleton->data()->GetAnimation(name);
}

List<const Animation*> ZombiePart::GetAnimations(const List<std::string>& names) const {
    List<const Animation*> found;
    for (const std::string& name : names) found.push_back(GetAnimation(name));
    return found;
}

AnimationState& ZombiePart::tracks() const {
    return zombie.skeleton->state();
}

ZombieState::ZombieState(Zombie& zombie)
    : ZombiePart(zombie), hitAnim(GetAnimation(animations.hit)), hitAnimMelee(GetAnimation(animations.hitMelee)) {}

void ZombieState::Update(float) {
    // Half a sine wave: alpha is 0 at the start, 1 after about 0.117 seconds and 0 again at
    // 0.2333.
    if (hitTrack) hitTrack->alpha = std::sin(hitTrack->time() * std::numbers::pi_v<float> / kFlinchSeconds);
}

void ZombieState::Hit(const DamageInformation& damageInfo) {
    // A zombie held by a debuff does not flinch, and a flinch already under way is cut off.
    if (zombie.IsInAMovementStopState()) return StopFlinching();
    const bool melee = static_cast<bool>(damageInfo.sourceWeapon.As<MeleeWeapon>());
    hitTrack = tracks().SetAnimation(ZombieAnimLayers::Hit, melee ? hitAnimMelee : hitAnim, false);
    // Added on top of the base animation, so that a walking zombie keeps walking through the
    // flinch.
    hitTrack->additive = true;
    hitTrack->mixDuration = 0;
    hitTrack->onComplete.Add(this, &ZombieState::OnFlinched);
}

void ZombieState::StopFlinching() {
    tracks().ClearTrack(ZombieAnimLayers::Hit);
    hitTrack = nullptr;
}
