/*
 * StartAbility fixes the length and the vulnerability roll of a use, and OnUpdate then gives the
 * debuffs in every active frame to those in play who lack them. This check takes the place of a
 * list: a zombie that loses its stun early is stunned again in the next update.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Keeps every zombie stunned until the use ends, latecomers included, and may leave them vulnerable.
class MalibuActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void StartAbility() {
        // Worked out anew for each use, because it depends on the team.
        abilityTime = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility);
        applyVulnerability = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE) return;
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            int textRow = 0;
            // Whoever comes in with 2 seconds left is stunned for 2, so all stuns run out together
            // with the use.
            if (!zombie->HasEffect(ZombieDebuff::Stunned))
                zombie->ApplyDebuffStates(ZombieDebuff::Stunned, activeDurationTimer, &hero(), textRow++);
            // Next to a fresh stun this text takes row 1, otherwise row 0.
            if (applyVulnerability && !zombie->HasEffect(ZombieDebuff::Vulnerable))
                zombie->ApplyDebuffStates(ZombieDebuff::Vulnerable, activeDurationTimer, &hero(), textRow);
        }
    }

    float abilityTime = 0;
    bool applyVulnerability = false;
};

using MalibuAbilityState = BeginForwardingState<MalibuActivatedAbility, &MalibuActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> MalibuActivatedAbility::CreateState() {
    return std::make_unique<MalibuAbilityState>(hero());
}

REGISTER_COMPONENT(MalibuActivatedAbility)
