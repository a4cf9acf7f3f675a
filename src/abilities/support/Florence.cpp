/*
 * Applies all its effects in StartAbility, which the hero state calls as it begins. The damage
 * buff is certain, while the slowing of the zombies and the faster attacks each depend on a roll
 * of their own. The state then only waits for its animation to complete before it returns the hero
 * to the default state. The buffs run on timers and may outlast it.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Barks an order: the squad hits harder, and with luck attacks faster while the zombies slow down.
class FlorenceActivatedAbility : public ActivatedAbility {
public:
    // This node keeps the duration in its chance slot, since its value is the damage percentage.
    float GetBaseDurationTime() const override { return NodeChance(AbilityId::HeroAbility); }

    void StartAbility() const {
        BuffParty(AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility), GetActiveDurationTime());
        // The slowing and the haste are rolled apart, so one use may bring both, one or neither.
        // Each lasts for the duration of its own node, not for that of the ability.
        if (SkillUtils::Roll(NodeChance(kSlowNode))) {
            for (Zombie* zombie : SkillUtils::ZombiesInPlay())
                zombie->ApplyDebuffStates(ZombieDebuff::Slowed, NodeDuration(kSlowNode), &hero(), 0);
        }
        if (SkillUtils::Roll(NodeChance(kHasteNode)))
            BuffParty(AbilityId::WeaponAttackSpeed, NodeValue(kHasteNode), NodeDuration(kHasteNode));
        // Posted last, so that whoever recalculates on it finds both buffs in place.
        NotificationCenter::PostNotification("InvalidateCache");
    }

private:
    static constexpr AbilityId kSlowNode = AbilityId::AbilityPowerModifier;
    static constexpr AbilityId kHasteNode = AbilityId::AbilityPowerModifier2;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // Takes the seconds from the caller because the damage and the speed buff run for different
    // times.
    void BuffParty(AbilityId mechanic, float percent, float seconds) const {
        for (Hero* member : Party())
            SkillUtils::AddBuff(hero(), *member, mechanic, percent, BuffDurationType::timer, seconds);
    }
};

class FlorenceAbilityState : public AbilityState<FlorenceActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().StartAbility();
    }

private:
    void OnAnimationComplete(TrackRef entry) override {
        AbilityState::OnAnimationComplete(entry);
        _hero->ChangeToDefaultState();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> FlorenceActivatedAbility::CreateState() {
    return std::make_unique<FlorenceAbilityState>(hero());
}

REGISTER_COMPONENT(FlorenceActivatedAbility)
