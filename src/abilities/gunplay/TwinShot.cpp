/*
 * Fires one extra round from the special weapon at an event in the ability's animation. The state
 * draws that weapon as it begins, keeps it in the hero's grip after each update and goes back to
 * the default state when the animation is over. The shot leaves the weapon's own ammo and loading
 * as they were.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"

class TwinShotAbilityState : public ActivatedAbilityHeroState {
public:
    using ActivatedAbilityHeroState::ActivatedAbilityHeroState;

    void Begin(HeroState* lastState) override {
        ActivatedAbilityHeroState::Begin(lastState);
        _hero->EquipWeaponInstant(_hero->specialWeapon);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        ActivatedAbilityHeroState::ProcessEvent(entry, event);
        if (event.name != _heroEvents->fireAbility || !_hero->specialWeapon) return;
        if (_hero->rangedWeapon->GetWeaponTargetType() == WeaponTargetType::Zombie)
            FireSpareRound(*_hero->specialWeapon);
    }

    void LateUpdate(float) override {
        // The grip that selects the slot belongs to ranged weapons. For another kind, or for none,
        // the cast gives null and nothing is moved.
        if (auto* gun = dynamic_cast<RangedWeapon*>(_hero->specialWeapon.get()))
            _hero->WeaponFollowAttachment(gun, _hero->gripSlots[static_cast<int>(gun->grip)].bone());
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }

    // The hero empties that weapon whenever it has loaded, so the shot cannot come out of its magazine.
    void FireSpareRound(Weapon& weapon) const {
        // The tuple holds copies, so changes made by the shot don't reach them.
        const auto before = std::tuple(weapon.ammoCurrent, weapon.reloadCounter, weapon.status);
        // An empty weapon thus has 1 round for the shot and is back at 0 afterwards.
        ++weapon.ammoCurrent;
        _hero->currentTarget = LevelManager::instance()->AcquireTarget(_hero);
        weapon.Fire(_hero->currentTarget.get(), 0, false);
        // Undoes what firing did to the count, the reload counter and the status, so a reload
        // under way goes on from where it was.
        std::tie(weapon.ammoCurrent, weapon.reloadCounter, weapon.status) = before;
    }
};

// Fires the special weapon at the nearest zombie, without waiting for it to load.
class TwinShotActivatedAbility : public ActivatedAbility {
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<TwinShotAbilityState>(hero());
    }
};

REGISTER_COMPONENT(TwinShotActivatedAbility)
