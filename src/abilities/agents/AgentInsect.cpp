/*
 * Plays two effects and lets Engulf keep the debuff on the field. The state calls ProcessAbility
 * as it begins and EndAbility as it ends. Confusion and effects therefore last no longer than the
 * state, even when something cuts it short.
 */
#include "abilities/agents/AgentAbility.h"

// Confuses the whole field for as long as he concentrates.
class AgentInsectActivatedAbility : public EngulfingAgentAbility {
public:
    void ProcessAbility() {
        PlayEffectAt(psychokineticParticles, psychokineticStartPosition);
        PlayEffectAt(redScreenParticles, Vec3(0));
        Engulf(ZombieDebuff::Confused, AbilityDamageType::SpecialDamage);
    }

    DERIVED_FIELDS(EngulfingAgentAbility, psychokineticParticles, psychokineticStartPosition, redScreenParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> psychokineticParticles;
    Vec3 psychokineticStartPosition{};
    Ref<GameObject> redScreenParticles;
};

class AgentInsectAbilityState
    : public FromSetupPose<
          BeginForwardingState<AgentInsectActivatedAbility, &AgentInsectActivatedAbility::ProcessAbility>> {
public:
    using FromSetupPose::FromSetupPose;

    void End(HeroState* nextState) override {
        // Stops the debuff routine and gives both effects back now. Without this they would stay
        // until the use's own clean-up, though he no longer concentrates.
        ability().EndAbility();
        FromSetupPose::End(nextState);
    }
};

std::unique_ptr<ActivatedAbilityHeroState> AgentInsectActivatedAbility::CreateState() {
    return std::make_unique<AgentInsectAbilityState>(hero());
}

REGISTER_COMPONENT(AgentInsectActivatedAbility)
