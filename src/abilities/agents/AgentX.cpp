/*
 * At each fire event, plays the shockwave and lets Engulf keep the debuff on the field, with the
 * routine and hit list of the base class.
 */
#include "abilities/agents/AgentAbility.h"

// Sends out a shockwave that keeps the whole field frozen until the use ends.
class AgentXActivatedAbility : public EngulfingAgentAbility {
public:
    void ProcessAbility() {
        // Only the hero's x is used, so the wave starts in line with him but on the ground and at
        // the middle depth of 0.
        PlayEffectAt(shockwaveParticles, {hero().transform().position().x, 0, 0});
        Engulf(ZombieDebuff::Frozen, AbilityDamageType::PrimaryDamage);
    }

    DERIVED_FIELDS(EngulfingAgentAbility, shockwaveParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> shockwaveParticles;
};

using AgentXAbilityState = AgentFireState<AgentXActivatedAbility, &AgentXActivatedAbility::ProcessAbility>;

std::unique_ptr<ActivatedAbilityHeroState> AgentXActivatedAbility::CreateState() {
    return std::make_unique<AgentXAbilityState>(hero());
}

REGISTER_COMPONENT(AgentXActivatedAbility)
