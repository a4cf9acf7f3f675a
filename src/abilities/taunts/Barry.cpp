/*
 * Entering the state runs the taunt's own start and then asks for a speed change on the zombies
 * that lasts as long as the ability's active duration. The state keeps no data of its own: the
 * ability reads the duration and the talent's secondary value at the moment of use.
 */
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Taunting.h"
#include "heroes/stats/AbilityId.h"

// Challenges every zombie to come for him, and changes the pace at which they walk.
class BarryActivatedAbility : public SharedTauntAbility {
public:
    void StartAbility() const {
        SkillUtils::ModifyZombieSpeed({.hero = &hero(),
                                       .duration = GetActiveDurationTime(),
                                       .speedMultiplier = NodeSecondaryValue(AbilityId::HeroAbility)});
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class BarryAbilityState : public TauntingAbilityState<BarryActivatedAbility> {
public:
    using TauntingAbilityState::TauntingAbilityState;

    void Begin(HeroState* lastState) override {
        TauntingAbilityState::Begin(lastState);
        // Comes after the base's Begin, and so once for each entry into the state.
        ability().StartAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BarryActivatedAbility::CreateState() {
    return std::make_unique<BarryAbilityState>(hero());
}

REGISTER_COMPONENT(BarryActivatedAbility)
