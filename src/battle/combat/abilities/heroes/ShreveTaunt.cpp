/*
 * Taunts all zombies and strikes those nearby, at moments set by the animation. The state chooses
 * the animation style from the melee weapon, starts the taunt at one event and calls Burst at
 * another. Burst works out the damage, hits, shoves the victims and then throws back all around,
 * while the base class keeps drawing zombies until the use ends.
 */
#include "battle/combat/abilities/ActivatedAbilityHeroState.h"
#include "battle/combat/abilities/Taunting.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Calls every zombie over and swats them away. A heavy weapon hits harder, and has a sequence of its own.
class ShreveTauntActivatedAbility : public SlammingTauntAbility {
public:
    bool HasHeavyWeapon() const { return hero().meleeWeapon->weaponType == "Heavy Melee"; }

    void Burst() {
        // Both bonuses are percentages and multiply. With a base of 100, a power modifier of 20
        // and a heavy bonus of 50, the blow deals 100 * 1.2 * 1.5 = 180. A light weapon stops at
        // 120.
        GVNumber damage = GetBaseAbilityDamage(nullptr) * (1 + NodeValue(AbilityId::AbilityPowerModifier) / 100);
        if (HasHeavyWeapon()) damage = damage * (1 + NodeSecondaryValue(AbilityId::HeroAbility) / 100);
        for (Zombie* zombie : HitNearZombies(damage)) {
            // Entries can be null, so each is checked before the shove.
            if (zombie) zombie->Knockback({1, 0, 0}, &hero(), 0, kShoveDistance);
        }
        KnockbackNearZombies();
    }

private:
    static constexpr float kShoveDistance = 10;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class ShreveTauntAbilityState : public AbilityState<ShreveTauntActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        // Chosen before the base Begin runs, and read again in OnAnimationComplete, so a use keeps
        // to one style from start to end.
        _heroAnims->useNewAbilityAnimations = ability().HasHeavyWeapon();
        AbilityState::Begin(lastState);
        _hero->EquipWeaponInstant(_hero->meleeWeapon);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "ABILITY_DO_TAUNT") ability().DoTaunt();
        // Burst does not depend on the taunt having started; the order of the two events lies in
        // the animation.
        if (event.name == "ABILITY_TAUNT_DAMAGE") ability().Burst();
    }

private:
    void OnAnimationComplete(TrackRef entry) override {
        AbilityState::OnAnimationComplete(entry);
        // A light weapon's single animation ends the state. A heavy weapon's sequence has to go on
        // past its first finished animation.
        if (!_heroAnims->useNewAbilityAnimations) _hero->ChangeToDefaultState();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> ShreveTauntActivatedAbility::CreateState() {
    return std::make_unique<ShreveTauntAbilityState>(hero());
}

REGISTER_COMPONENT(ShreveTauntActivatedAbility)
