/*
 * Uses up the special weapon and returns the hero to the default state. Update first sees to it
 * that the weapon is in hand, then lets idleTimer run out between shots, and only then looks at
 * ammo and target. Fire starts the attack animation, whose event leads to Shoot and whose end lets
 * OnFireComplete decide whether to go on. A special weapon of the melee kind goes through
 * UpdateMelee, which asks for a zombie in reach instead of a current target.
 */
#include "battle/combat/heroes/states/SpecialHeroState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/SkillsManager.h"

void SpecialHeroState::Begin(HeroState* lastState) {
    HeroState::Begin(lastState);
    _hero->SwapWeapon(_hero->specialWeapon);
    Play(idleAnimation.For(_hero->specialWeapon), true);
    SkillsManager& skills = *SkillsManager::instance();
    skills.CreateBuffsForEvent(BuffEventType::on_own_special_ready, _hero, false, _hero);
    skills.CreateBuffsForEvent(BuffEventType::on_any_special_ready, nullptr, false, _hero);
    skills.CreateBuffsForEvent(BuffEventType::on_other_special_ready, _hero, true, _hero);
}

void SpecialHeroState::Update(float dt) {
    Weapon* weapon = _hero->specialWeapon;
    if (!weapon) return _hero->ChangeToDefaultState();
    _hero->LookAtTarget(false);
    // Asks for the swap again whenever another weapon is in hand, and does nothing else in that
    // frame.
    if (_hero->currentWeapon.get() != weapon) return _hero->SwapWeapon(weapon);
    if (_hero->IsSwapWeaponInProgress()) return;
    PreferFollowTarget();
    ReplaceStaleTarget();

    idleTimer -= dt;
    if (idleTimer > 0) return;
    // The way out for a weapon without an attack animation, since OnFireComplete never runs for
    // it. The timer above lets the interval of the last shot pass first.
    if (weapon->ammoCurrent <= 0) return _hero->ChangeToDefaultState();
    if (dynamic_cast<MeleeWeapon*>(weapon)) return UpdateMelee(*weapon, dt);
    if (weapon->IsReadyToFire() && _hero->currentTarget) Fire();
}

void SpecialHeroState::UpdateMelee(Weapon& weapon, float dt) {
    if (weapon.HasTarget(0)) {
        if (weapon.IsReadyToFire()) Fire();
        meleeTimer = 0;
    } else if (!KeepsWaitingForReach(weapon, dt)) {
        _hero->ChangeToDefaultState();
    }
}

void SpecialHeroState::LateUpdate(float) {
    FollowGrip(_hero->specialWeapon);
}

void SpecialHeroState::Fire() {
    Weapon& weapon = *_hero->specialWeapon;
    weapon.ResetFireTimer(-1);
    idleTimer = weapon.fireTimer;
    const Animation* attack = fireAnimation.For(&weapon);
    // Without an animation there is no event to trigger the shot, so it goes off here.
    if (!attack) return Shoot();
    PlayWithin(attack, attack->duration(), idleTimer)->onComplete.Add({this, &SpecialHeroState::OnFireComplete});
}

void SpecialHeroState::OnFireComplete(TrackRef) {
    Weapon* weapon = _hero->specialWeapon;
    // A quick shot can end the stage, and so this state, in the very frame in which its animation completes.
    if (!weapon || _hero->currentState != this) return;
    // With 2 rounds left the flag is set, the reload starts over and the idle returns. With 0 it
    // is cleared and the state ends.
    weapon->backgroundReload = weapon->ammoCurrent >= 1;
    if (!weapon->backgroundReload) return _hero->ChangeToDefaultState();
    weapon->ResetReloadCounter();
    Play(idleAnimation.For(weapon), true);
}

void SpecialHeroState::ProcessEvent(TrackRef, const AnimationEvent& event) {
    if (!_hero->specialWeapon || _hero->currentWeapon.get() != _hero->specialWeapon.get()) return;
    if (event.name == _heroEvents->fireSpecial || event.name == _heroEvents->fire) Shoot();
}

void SpecialHeroState::Shoot() const {
    // Chosen at the moment of the shot, because the target from the start of the animation may be
    // gone by now.
    AcquireTarget();
    if (Zombie* target = _hero->currentTarget) _hero->specialWeapon->Fire(target, 0, HitsCountAsAbility());
}
