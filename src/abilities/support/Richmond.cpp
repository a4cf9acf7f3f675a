/*
 * Adds the critical-chance buff from the use handler and then rolls to reset the cooldowns of the
 * other heroes. One node drives it all: its value is the percentage, its secondary value the
 * duration and its chance the roll.
 */
#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/Hero.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Raises the squad's critical chance, and with luck recharges everyone else's ability.
class RichmondActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

private:
    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        SkillUtils::BuffSquad(*this, AbilityId::WeaponCritChance, NodeValue(AbilityId::HeroAbility));
        if (SkillUtils::Roll(NodeChance(AbilityId::HeroAbility))) RechargeTheOthers();
    }

    void RechargeTheOthers() const {
        for (const Hero* member : Party()) {
            // The caster is left out, so a lucky roll cannot recharge this very ability. Members
            // without an ability are skipped before the pointer is used, but dead ones are not.
            if (member != &hero() && member->ability) member->ability->ResetCooldown();
        }
    }
};

REGISTER_COMPONENT(RichmondActivatedAbility)
