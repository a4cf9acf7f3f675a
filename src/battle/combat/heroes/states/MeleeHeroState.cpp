/*
 * Runs close combat. Update settles the target, starts a swing when the weapon is ready and
 * watches whether a zombie is in reach. The blow itself lands later, when the skeleton raises the
 * fire event and ProcessEvent passes it to the weapon. The end of the swing brings back the idle
 * stance, and once the wait for a zombie in reach is over, the ranged state takes over.
 */
#include "battle/combat/heroes/states/MeleeHeroState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/heroes/states/RangedHeroState.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/SkillsManager.h"

void MeleeHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    AcquireTarget();
    skeleton().SetToSetupPose();
    if (_hero->meleeWeapon) {
        _hero->SwapWeapon(_hero->meleeWeapon.get());
    } else {
        _hero->HideAllWeapons(true);
        Play(skeleton().FindAnimation("melee_idle_cut_heavy"), true);
    }
    meleeTimer = 0;
    CreateOnCombatStartBuffs();
}

void MeleeHeroState::CreateOnCombatStartBuffs() {
    SkillsManager& skills = *SkillsManager::instance();
    skills.CreateBuffsForEvent(BuffEventType::on_any_melee_combat_start, nullptr, true);
    skills.CreateBuffsForEvent(BuffEventType::on_own_melee_combat_start, _hero);
    skills.CreateBuffsForEvent(BuffEventType::on_other_melee_combat_start, _hero, true, _hero);
    NotificationCenter::PostNotification("CombatStarted", this);
}

void MeleeHeroState::Update(float dt) {
    if (_hero->IsSwapWeaponInProgress()) return;
    MeleeWeapon* weapon = _hero->meleeWeapon;
    PreferFollowTarget();
    // Dropping a target that is out of reach lets ReplaceStaleTarget pick the nearest zombie in
    // the same frame.
    if (weapon && _hero->currentTarget && !weapon->StillHasTarget(_hero->currentTarget, 0))
        _hero->currentTarget = nullptr;
    ReplaceStaleTarget();
    // A hero without a melee weapon keeps the target up to date, but neither swings nor leaves
    // this state from here.
    if (!weapon) return;

    if (weapon->IsReadyToFire() && _hero->currentTarget) Fire();
    if (weapon->HasTarget(0)) {
        meleeTimer = 0;
    } else if (!KeepsWaitingForReach(*weapon, dt)) {
        _hero->ChangeState(_hero->rangedState);
    }
}

void MeleeHeroState::Fire() {
    constexpr float kSlowestSwing = 0.85f;
    MeleeWeapon& weapon = *_hero->meleeWeapon;
    weapon.ResetFireTimer(-1);
    const TrackRef swing = Play(fireAnimation.For(&weapon), false);
    // A swing of 0.5 seconds at 3 hits a second runs at 1.5 and so lasts exactly one interval. At
    // 1 hit a second the 0.5 is raised to 0.85, and the idle fills the rest of the interval.
    swing->timeScale = std::max(kSlowestSwing, swing->duration() * weapon.GetHitsPerSec());
    swing->onComplete.Add({this, &MeleeHeroState::OnMeleeAnimationComplete});
}

void MeleeHeroState::OnMeleeAnimationComplete(TrackRef) {
    // The swing may complete after a change of state, when this idle would replace the animation
    // of the next one.
    if (_hero->currentState == this) Play(idleAnimation.For(_hero->meleeWeapon.get()), true);
}

void MeleeHeroState::ProcessEvent(TrackRef, const AnimationEvent& event) {
    Weapon* weapon = _hero->meleeWeapon.get();
    // The hit goes to the target of this moment, which may have changed since the swing began.
    if (weapon && _hero->currentWeapon.get() == weapon && event.name == _heroEvents->fire && _hero->currentTarget)
        weapon->Fire(_hero->currentTarget.get(), 0, HitsCountAsAbility());
}

void MeleeHeroState::LateUpdate(float) {
    _hero->LookAtTarget(true);
    FollowGrip(_hero->meleeWeapon.get());
}
