#pragma once

#include "battle/combat/heroes/states/CombatHeroState.h"
#include "core/enums/WeaponEnums.h"

// Shoots and reloads until a zombie comes within reach of the melee weapon.
class RangedHeroState : public CombatHeroState {
public:
    RangedHeroState(Hero& hero, int trackIndex);

    void Begin(HeroState* lastState) override;
    void Update(float dt) override;
    void LateUpdate(float dt) override;
    void End(HeroState* nextState) override;
    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override;
    virtual void OnRangeAnimationComplete(TrackRef entry);

    // Above 0 it replaces the weapon's rate. Setting it lets the next shot start at once.
    float forcedTimeBetweenShots() const { return forcedTimeBetweenShots_; }
    void SetForcedTimeBetweenShots(float seconds);

    // As last seen.
    WeaponStatus rangeWeaponStatus = WeaponStatus::Ready;

private:
    void ShowReloadProgress(bool reloading);
    void FollowWeaponStatus();
    void Fire();
    void Shoot(int gun, bool isAbilityDamage) const;
    void PlayIdleAnimation() const;
    const Animation* Choose(const GripAnimations& usual, std::string_view whenStabbing) const;

    GripAnimations reloadAnimation;
    // Seconds until the next shot may start.
    float idleTimer = 0;
    float forcedTimeBetweenShots_ = -1;
};
