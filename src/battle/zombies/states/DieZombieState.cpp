/*
 * Carries a zombie from its killing blow to its deactivated body. Begin does the work that belongs
 * to the moment of death, then settles on a ragdoll or a death animation and with it the length of
 * the fade. Update runs that fade, and FinishDying changes to the idle state, so that End can undo
 * the marks of the death. killingDamageInfo has to be filled in before Begin, because the reward,
 * the ragdoll roll and the recipe all read it.
 */
#include "battle/zombies/states/DieZombieState.h"

#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/ZombieRagdollSetup.h"
#include "battle/zombies/states/IdleZombieState.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "core/events/NotificationCenter.h"
#include "core/util/RandomLists.h"
#include "engine/physics/NavAgent.h"
#include "engine/physics/Ragdoll.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/tween/Ease.h"
#include "rewards/grant/RewardsManager.h"

namespace {

constexpr int kMostRagdolls = 10;
constexpr float kRagdollFadeSeconds = 2;
constexpr float kFadeInAnimationLengths = 1.5f;

// Null for a weapon that names none.
ZombieRagdollSetup::Recipe RecipeFor(const DamageInformation& damageInfo) {
    using namespace ZombieRagdollSetup;
    // The hint of the hit outranks the weapon's. Critical and None choose nothing here, so a
    // critical hit from a weapon that hints Bash gets Bash.
    switch (damageInfo.ragdollDamageHint) {
        case RagdollDamageHint::Cut_Head: return Cut_Head;
        case RagdollDamageHint::Headshot: return Headshot;
        case RagdollDamageHint::Explosion: return Explosion;
        default: break;
    }
    // The weapon is not tested for null: RollRagdollDeath has already refused a death without one.
    switch (damageInfo.sourceWeapon->ragdollHint) {
        case RagdollHint::Cut_Head: return Cut_Head;
        case RagdollHint::Light_Impact: return Light_Impact;
        case RagdollHint::Heavy_Impact: return Heavy_Impact;
        case RagdollHint::Headshot: return Headshot;
        case RagdollHint::Bash: return Bash;
        case RagdollHint::Pulverize: return Pulverize;
        case RagdollHint::Explosion: return Explosion;
        case RagdollHint::Heavy_Smash: return Heavy_Smash;
        default: return nullptr;
    }
}

}  // namespace

DieZombieState::DieZombieState(Zombie& zombie)
    : ZombieState(zombie), dieAnim(GetAnimation(RandomItem(animations.dieAnimations))) {}

void DieZombieState::Begin() {
    elapsed = 0;
    fadeSeconds = kRagdollFadeSeconds;
    zombie.agent->SetEnabled(false);
    ReleaseTauntedZombies();
    LevelManager::instance()->ZombieDied(&zombie);
    zombie.skeleton->SetColor(Colors::kWhite);
    BackgroundChooser::TempAttach(&zombie.gameObject());
    RewardsManager::instance()->GiveRewardForZombie(&zombie, &killingDamageInfo, false);

    // Kept in a variable because it also caps the fade below when the roll succeeds but no ragdoll
    // comes of it.
    const bool ragdollDeath = RollRagdollDeath();
    if (ragdollDeath) ApplyRagdoll(killingDamageInfo);
    tracks().ClearTracks();
    if (zombie.ragdollApplied) return;

    zombie.skeleton->SetBonesToSetupPose();
    // The animation ends two thirds of the way through the fade: 1.6 seconds of it give a fade of
    // 2.4, or of 2 after a successful roll.
    fadeSeconds = tracks().SetAnimation(ZombieAnimLayers::Base, dieAnim, false)->duration() * kFadeInAnimationLengths;
    if (ragdollDeath) fadeSeconds = std::min(fadeSeconds, kRagdollFadeSeconds);
}

void DieZombieState::ReleaseTauntedZombies() {
    GameObject* body = &zombie.gameObject();
    for (Zombie* other : LevelManager::instance()->activeZombies) {
        if (other && other->taunt->tauntTargets.Contains(body)) other->UnTaunt(body);
    }
}

bool DieZombieState::RollRagdollDeath() const {
    if (!killingDamageInfo.sourceWeapon || !zombie.ragdoll || Ragdoll::appliedCount() >= kMostRagdolls) return false;
    if (killingDamageInfo.sourceWeapon.As<MeleeWeapon>()) return true;
    // Weapons other than melee get here. Cut_Head falls to the default, so such a weapon's cut
    // plays the animation.
    switch (killingDamageInfo.ragdollDamageHint) {
        case RagdollDamageHint::Headshot:
        case RagdollDamageHint::Critical: return true;
        case RagdollDamageHint::Explosion: return Chances::Check(0.3f);
        case RagdollDamageHint::None: return Chances::Check(0.1f);
        default: return false;
    }
}

void DieZombieState::ApplyRagdoll(const DamageInformation& damageInfo) {
    const ZombieRagdollSetup::Recipe recipe = RecipeFor(damageInfo);
    if (!recipe) return;
    // The flag is set last, so a recipe that does not finish leaves it false, and the
    // half-prepared ragdoll is removed below.
    zombie.Guard([&] {
        recipe(*zombie.ragdoll, Vec2(damageInfo.position), Vec2(damageInfo.direction));
        zombie.ragdollApplied = true;
    });
    if (!zombie.ragdollApplied) zombie.RemoveRagdoll();
}

void DieZombieState::Update(float dt) {
    elapsed += dt;
    // InCirc keeps the body visible for long and drops it late: halfway through, alpha is still
    // about 0.87.
    zombie.skeleton->SetAlpha(1 - ApplyEase(Ease::InCirc, elapsed / fadeSeconds));
    if (elapsed >= fadeSeconds) FinishDying();
}

void DieZombieState::FinishDying() {
    zombie.ChangeState(*zombie.idle);
}

void DieZombieState::End() {
    // Posted before the cleanup, while the zombie is still active and has its target.
    NotificationCenter::PostNotification("ZombieDie", &zombie);
    // A corpse that waited in the pool with its ragdoll would keep a falling one from having it.
    zombie.RemoveRagdoll();
    tracks().ClearTracks();
    zombie.skeleton->SetAlpha(1);
    zombie.target = nullptr;
    zombie.gameObject().SetActive(false);
}
