#include "abilities/falling/FallingItems.h"
#include "abilities/falling/RainingState.h"
#include "heroes/stats/AbilityId.h"

// Rains blocks of ice, each of which may slow and may confuse the zombies that it hits.
class YukonActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void StartRaining() {
        dropIceBlocks = true;
        const FallingItems::Shower ice{
            .big = {{bigIceBlockTemplate}, "yukon_ability_ice1", impactParticles, impactSound},
            .small = {{iceBlockTemplate}, "yukon_ability_ice2", impactSmallParticles, impactSound},
            .radius = bigIceBlocksRadius,
            .debuffs = {{ZombieDebuff::Slowed, kDebuffSeconds, NodeValue(AbilityId::AbilityPowerModifier)},
                        {ZombieDebuff::Confused, kDebuffSeconds, NodeValue(AbilityId::AbilityPowerModifier2)}}};
        StartRoutine(FallingItems::StartRaining(*this, ice, NodeSecondaryValue(AbilityId::HeroAbility), dropIceBlocks));
    }

    void StopAbility() { dropIceBlocks = false; }

    DERIVED_FIELDS(ActivatedAbility, bigIceBlockTemplate, iceBlockTemplate, impactParticles, impactSmallParticles,
                   bigIceBlocksRadius, impactSound)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    static constexpr float kDebuffSeconds = 3;

    Ref<GameObject> bigIceBlockTemplate;
    Ref<GameObject> iceBlockTemplate;
    Ref<GameObject> impactParticles;
    Ref<GameObject> impactSmallParticles;
    // Of the small blocks too.
    float bigIceBlocksRadius = 35;
    std::string impactSound;
    bool dropIceBlocks = false;
};

using YukonAbilityState = RainingState<YukonActivatedAbility>;

std::unique_ptr<ActivatedAbilityHeroState> YukonActivatedAbility::CreateState() {
    return std::make_unique<YukonAbilityState>(hero());
}

REGISTER_COMPONENT(YukonActivatedAbility)
