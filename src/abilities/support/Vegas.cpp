/*
 * Gives the squad two buffs of the same strength, dodge and critical chance, when the hero state
 * begins and forwards to StartAbility. The percentage is the value of the ability's node, and the
 * duration its secondary value.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Raises the whole squad's dodge and critical chance. Timed buffs need no clean-up.
class VegasActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // Without the node there is no percentage to hand out, so the use goes ahead with no buff.
        if (!GetNode(AbilityId::HeroAbility)) return;
        for (const AbilityId mechanic : {AbilityId::HeroDodge, AbilityId::WeaponCritChance})
            SkillUtils::BuffSquad(*this, mechanic, NodeValue(AbilityId::HeroAbility));
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using VegasAbilityState = BeginForwardingState<VegasActivatedAbility, &VegasActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> VegasActivatedAbility::CreateState() {
    return std::make_unique<VegasAbilityState>(hero());
}

REGISTER_COMPONENT(VegasActivatedAbility)
