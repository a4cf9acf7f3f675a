/*
 * Two animation events drive this ability: the first taunts and rolls a stun for each zombie in
 * play, the second deals damage and knocks back those nearby. The state puts the melee weapon in
 * the hero's hand and passes the events on, while the ability does the work. A stage whose event
 * isn't raised doesn't happen.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Taunting.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Provokes all zombies, with luck stuns some of them, and ends with a blow that throws back those around him.
class BillingsActivatedAbility : public SlammingTauntAbility {
public:
    void DoTaunt() override {
        SlammingTauntAbility::DoTaunt();
        const float seconds = NodeSecondaryValue(AbilityId::AbilityPowerModifier);
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            // Rolled anew for each zombie, so some may be stunned while others are not.
            if (SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier)))
                zombie->ApplyDebuffStates(ZombieDebuff::Stunned, seconds, &hero(), 0);
        }
    }

    void Slam() {
        // The hit goes before the push, since zombies thrown back first could be out of its reach.
        // The null target means that the damage isn't worked out for one zombie in particular.
        HitNearZombies(GetBaseAbilityDamage(nullptr));
        KnockbackNearZombies();
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class BillingsAbilityState : public AbilityState<BillingsActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        _hero->EquipWeaponInstant(_hero->meleeWeapon);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "ABILITY_TRIGGER_STAGE1") ability().DoTaunt();
        if (event.name == "ABILITY_TRIGGER_STAGE2") ability().Slam();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BillingsActivatedAbility::CreateState() {
    return std::make_unique<BillingsAbilityState>(hero());
}

REGISTER_COMPONENT(BillingsActivatedAbility)
