#include "abilities/control/CatchingState.h"
#include "heroes/stats/AbilityId.h"

using WindsorAbilityState = CatchingState<ZombieDebuff::Swooning>;

// Makes the zombies swoon as they come in, for as long as he blows them kisses.
class WindsorActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<WindsorAbilityState>(hero());
    }
};

REGISTER_COMPONENT(WindsorActivatedAbility)
