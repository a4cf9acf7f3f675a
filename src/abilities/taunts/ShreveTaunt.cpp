#include "battle/abilities/Taunting.h"
#include "heroes/stats/AbilityId.h"

// Calls every zombie over and swats them away, harder once enhanced.
class ShreveTauntActivatedAbility : public BurstingTauntAbility {
    GVNumber GetBurstDamage() const override {
        return GetBaseAbilityDamage(nullptr) * (1 + NodeValue(AbilityId::AbilityPowerModifier) / 100);
    }
};

REGISTER_COMPONENT(ShreveTauntActivatedAbility)
