#include "abilities/falling/FallingItems.h"
#include "heroes/stats/AbilityId.h"

// Drops a piano and then odd furniture, which may make the zombies bleed. A talent's use drops nothing.
class NewarkActivatedAbility : public ActivatedAbility {
public:
    DERIVED_FIELDS(ActivatedAbility, mainTemplate, itemsTemplates, impactParticles, impactSmallParticles, mainRadius,
                   impactSound, impactSmallSound)

private:
    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        const float bleedChance = NodeChance(AbilityId::AbilityPowerModifier3);
        StartRoutine(FallingItems::StartPiano(
            *this, {.big = {{mainTemplate}, "nun_ability_piano", impactParticles, impactSound},
                    .small = {itemsTemplates, "nun_ability_harp", impactSmallParticles, impactSmallSound},
                    .radius = mainRadius,
                    .debuffs = {{ZombieDebuff::Bleeding, kBleedPercent, bleedChance}}}));
    }

    static constexpr float kBleedPercent = 10;

    Ref<GameObject> mainTemplate;
    List<Ref<GameObject>> itemsTemplates;
    Ref<GameObject> impactParticles;
    Ref<GameObject> impactSmallParticles;
    float mainRadius = 35;
    std::string impactSound;
    std::string impactSmallSound;
};

REGISTER_COMPONENT(NewarkActivatedAbility)
