#include "abilities/falling/FallingItems.h"
#include "battle/abilities/ForwardingStates.h"
#include "heroes/stats/AbilityId.h"

// Drops a piano and then smaller instruments, each of which may slow the zombies that it hits.
class CynthiaActivatedAbility : public ActivatedAbility {
public:
    void StartPiano() {
        StartRoutine(FallingItems::StartPiano(
            *this, {.big = {{pianoTemplate}, "nun_ability_piano", impactParticles, impactSound},
                    .small = {{itemsTemplate}, "nun_ability_harp", impactSmallParticles, impactSmallSound},
                    .radius = pianoRadius,
                    .debuffs = {{ZombieDebuff::Slowed, kSlowSeconds, NodeChance(AbilityId::AbilityPowerModifier)}}}));
    }

    DERIVED_FIELDS(ActivatedAbility, pianoTemplate, itemsTemplate, impactParticles, impactSmallParticles, pianoRadius,
                   impactSound, impactSmallSound)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    static constexpr float kSlowSeconds = 3;

    Ref<GameObject> pianoTemplate;
    Ref<GameObject> itemsTemplate;
    Ref<GameObject> impactParticles;
    Ref<GameObject> impactSmallParticles;
    float pianoRadius = 35;
    std::string impactSound;
    std::string impactSmallSound;
};

using CynthiaAbilityState = BeginForwardingState<CynthiaActivatedAbility, &CynthiaActivatedAbility::StartPiano>;

std::unique_ptr<ActivatedAbilityHeroState> CynthiaActivatedAbility::CreateState() {
    return std::make_unique<CynthiaAbilityState>(hero());
}

REGISTER_COMPONENT(CynthiaActivatedAbility)
