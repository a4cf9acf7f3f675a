/*
 * Runs the shooting stance. Each frame Update shows the weapon's reload in the bar and the
 * animation, refreshes the target and starts an attack once both idleTimer and the weapon allow
 * it. The attack animation then raises the events that ProcessEvent turns into shots, one gun for
 * each, and its completion brings back the idle. A zombie within reach of the melee weapon ends
 * the stance.
 */
#include "battle/combat/heroes/states/RangedHeroState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/taps/TappingManager.h"
#include "battle/zombies/Zombie.h"
#include "core/locale/Locale.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/text/WorldLabel.h"

namespace {

// The bar has this many cells whatever the magazine holds; only the filled share follows the
// reload.
constexpr int kReloadCells = 8;
constexpr float kStabSeconds = 0.833f;

}  // namespace

RangedHeroState::RangedHeroState(Hero& hero, int trackIndex)
    : CombatHeroState(hero, trackIndex), reloadAnimation(skeleton(), "reload") {}

void RangedHeroState::SetForcedTimeBetweenShots(float seconds) {
    forcedTimeBetweenShots_ = seconds;
    idleTimer = 0;
}

void RangedHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    skeleton().SetToSetupPose();
    _hero->SwapWeapon(_hero->rangedWeapon.get());
    PlayIdleAnimation();
}

void RangedHeroState::End(HeroState* nextState) {
    HeroState::End(nextState);
    // A reload may still be running when the hero leaves this state, and its bar would stay on
    // screen.
    ShowReloadProgress(false);
}

void RangedHeroState::Update(float dt) {
    ShowReloadProgress(_hero->rangedWeapon->isReloading());
    // Stands before the return below, so the interval goes on running during a weapon swap.
    idleTimer -= dt;
    if (_hero->IsSwapWeaponInProgress()) return;
    FollowWeaponStatus();
    ReplaceStaleTarget();
    PreferFollowTarget();
    if (_hero->meleeWeapon->HasTarget(0)) _hero->ChangeState(_hero->meleeState);
    if (idleTimer > 0 || !_hero->rangedWeapon->IsReadyToFire()) return;
    // A tapped point is enough to shoot at, even with no zombie targeted.
    if (_hero->currentTarget || TappingManager::DirectTarget()) Fire();
}

void RangedHeroState::LateUpdate(float) {
    _hero->LookAtTarget(false);
    FollowGrip(_hero->rangedWeapon.get());
}

void RangedHeroState::ShowReloadProgress(bool reloading) {
    ReloadBar& bar = *_hero->common->reloadBar;
    // The text is looked up and set only when the bar appears or disappears, not in each frame of
    // a reload.
    if (bar.gameObject().activeSelf() != reloading) {
        bar.gameObject().SetActive(reloading);
        _hero->common->reloadText->SetText(reloading ? Locale::GetString("String_reloading") : "");
    }
    if (!reloading) return;
    bar.totalBullets = kReloadCells;
    // The counter runs down: 0.5 seconds left of 2 give a fill of 0.75.
    bar.fillPercent = 1 - _hero->rangedWeapon->reloadCounter / _hero->rangedWeapon->GetReloadTimeFinal();
    bar.UpdateBar();
}

void RangedHeroState::FollowWeaponStatus() {
    // Acts only on a change, because setting the animation again each frame would hold it at its
    // beginning.
    if (rangeWeaponStatus == _hero->rangedWeapon->status) return;
    rangeWeaponStatus = _hero->rangedWeapon->status;
    if (rangeWeaponStatus == WeaponStatus::Ready) return PlayIdleAnimation();
    Play(Choose(reloadAnimation, "ranged_reload_handgun"), true);
}

void RangedHeroState::Fire() {
    RangedWeapon& weapon = *_hero->rangedWeapon;
    weapon.ResetFireTimer(forcedTimeBetweenShots_);
    // Read after the reset, so it holds the new interval, whether forced or the weapon's own.
    idleTimer = weapon.fireTimer;

    const Animation* attack = Choose(fireAnimation, "melee_attack_stab");
    // A stab of 0.833 seconds is sped up to fit an interval of 0.5 and keeps its pace in one of 1.
    // A missing animation counts as 0 seconds, which needs no speeding up.
    const float length = Hero::IsHeldForStabbing(weapon) ? kStabSeconds : attack ? attack->duration() : 0;
    PlayWithin(attack, length, idleTimer)->onComplete.Add({this, &RangedHeroState::OnRangeAnimationComplete});
}

void RangedHeroState::OnRangeAnimationComplete(TrackRef) {
    // A shot may start in the very frame in which the hero takes up the melee weapon.
    if (_hero->currentState == this) PlayIdleAnimation();
}

void RangedHeroState::ProcessEvent(TrackRef, const AnimationEvent& event) {
    // The events come from the whole skeleton, and another weapon may be in hand when one arrives.
    if (_hero->currentWeapon.get() != _hero->rangedWeapon.get()) return;
    if (event.name == _heroEvents->fire) {
        Shoot(0, HitsCountAsAbility());
    } else if (event.name == _heroEvents->fireSecondGun) {
        Shoot(1, false);
    }
}

void RangedHeroState::Shoot(int gun, bool isAbilityDamage) const {
    Weapon& weapon = *_hero->rangedWeapon;
    // A tapped point wins over the current target, and a shot at it carries no ability flag. With
    // neither, the event passes without a shot.
    if (const std::optional<Vec3> tapped = TappingManager::DirectTarget()) {
        weapon.Fire(*tapped, gun);
    } else if (Zombie* target = _hero->currentTarget) {
        weapon.Fire(target, gun, isAbilityDamage);
    }
}

void RangedHeroState::PlayIdleAnimation() const {
    Play(Choose(idleAnimation, "melee_idle_stab"), true);
}

// A weapon held for stabbing takes a melee animation by its name instead of the one for its ranged
// grip.
const Animation* RangedHeroState::Choose(const GripAnimations& usual, std::string_view whenStabbing) const {
    const Weapon& weapon = *_hero->rangedWeapon;
    return Hero::IsHeldForStabbing(weapon) ? skeleton().FindAnimation(whenStabbing) : usual.For(&weapon);
}
