/*
 * Resets the power weapons and then adds a timed damage buff, both in Resupply. The state type is
 * put together from templates: one is given Resupply to call, and the other ends the state with
 * its animation. The ability's node supplies the buff's percentage as its value and the duration
 * as its secondary value.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// Reloads every special weapon, and strengthens those of the squad's weapons that her talent after the ability names.
class ReginaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void Resupply() {
        // No chance is set, so unlike a lucky reload this names only the kind of weapon to reset.
        SkillUtils::ResetAllWeapons({.weaponToReset = AbilityWeaponToReset::Power});
        SkillUtils::BuffSquad(*this, AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                              SkillUtils::BuffNode::NextTalent);
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using ReginaAbilityState =
    EndingWithAnimation<BeginForwardingState<ReginaActivatedAbility, &ReginaActivatedAbility::Resupply>>;

std::unique_ptr<ActivatedAbilityHeroState> ReginaActivatedAbility::CreateState() {
    return std::make_unique<ReginaAbilityState>(hero());
}

REGISTER_COMPONENT(ReginaActivatedAbility)
