#include "abilities/falling/FallingItems.h"
#include "abilities/falling/RainingState.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/stats/AbilityId.h"

// Rains pots of gold, each of which may make the zombies that it hits vulnerable.
class LepSpokaneActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void StartRaining() {
        dropPotsOfGolds = true;
        const FallingItems::Shower pots{
            .big = {{bigPotsOfGoldsTemplate}, "LepSpokane_ability_pots1", impactParticles, impactSound},
            .small = {{potsOfGoldsTemplate}, "LepSpokane_ability_pots2", impactSmallParticles, impactSound},
            .radius = bigPotsOfGoldsRadius,
            .debuffs = {{.debuff = ZombieDebuff::Vulnerable, .chance = NodeValue(AbilityId::AbilityPowerModifier)}}};
        const float percent = SkillUtils::ChanceIfConditionMet(*this, NodeSecondaryValue(AbilityId::HeroAbility));
        StartRoutine(FallingItems::StartRaining(*this, pots, percent, dropPotsOfGolds));
    }

    void StopAbility() { dropPotsOfGolds = false; }

    DERIVED_FIELDS(ActivatedAbility, bigPotsOfGoldsTemplate, potsOfGoldsTemplate, impactParticles, impactSmallParticles,
                   bigPotsOfGoldsRadius, impactSound)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> bigPotsOfGoldsTemplate;
    Ref<GameObject> potsOfGoldsTemplate;
    Ref<GameObject> impactParticles;
    Ref<GameObject> impactSmallParticles;
    // Of the small pots too.
    float bigPotsOfGoldsRadius = 35;
    std::string impactSound;
    bool dropPotsOfGolds = false;
};

using LepSpokaneAbilityState = RainingState<LepSpokaneActivatedAbility>;

std::unique_ptr<ActivatedAbilityHeroState> LepSpokaneActivatedAbility::CreateState() {
    return std::make_unique<LepSpokaneAbilityState>(hero());
}

REGISTER_COMPONENT(LepSpokaneActivatedAbility)
