/*
 * Hands over a weapon within Begin: it starts the idle that fits the next weapon, equips that
 * weapon and takes itself off the hero.
 */
#include "battle/combat/heroes/states/SwapWeaponState.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Weapon.h"
#include "engine/skeleton/WorldSkeleton.h"

SwapWeaponState::SwapWeaponState(Hero& hero, int trackIndex)
    : AdditiveState(hero, trackIndex), idleAnimation(*hero.skeleton, "idle") {}

void SwapWeaponState::Begin() {
    AdditiveState::Begin();
    // Where the next weapon has no idle, track 0 keeps what it was playing.
    if (const Animation* idle = idleAnimation.For(_hero->nextWeapon))
        _hero->skeleton->state().SetAnimation(0, idle, true);
    _hero->EquipWeaponInstant(_hero->nextWeapon);
    Complete();
}

void SwapWeaponState::Complete() {
    _hero->RemoveState(this);
}
