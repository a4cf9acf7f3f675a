#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/stats/AbilityId.h"

// Holds up the zombies as they come in, for as long as she shows her sign.
class FolsomActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class FolsomAbilityState : public AbilityState<FolsomActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Update(float dt) override {
        AbilityState::Update(dt);
        SkillUtils::CatchEnteringZombies(ability(), ZombieDebuff::Holdup);
    }
};

std::unique_ptr<ActivatedAbilityHeroState> FolsomActivatedAbility::CreateState() {
    return std::make_unique<FolsomAbilityState>(hero());
}

REGISTER_COMPONENT(FolsomActivatedAbility)
