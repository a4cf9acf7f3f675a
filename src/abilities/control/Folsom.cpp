#include "abilities/control/CatchingState.h"
#include "heroes/stats/AbilityId.h"

using FolsomAbilityState = CatchingState<ZombieDebuff::Holdup>;

// Holds up the zombies as they come in, for as long as she shows her sign.
class FolsomActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<FolsomAbilityState>(hero());
    }
};

REGISTER_COMPONENT(FolsomActivatedAbility)
