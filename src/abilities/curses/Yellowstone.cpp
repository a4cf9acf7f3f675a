#include "abilities/curses/HealthCut.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "engine/particles/ParticleSystem.h"
#include "heroes/stats/AbilityId.h"

// Halves the health of every zombie until the use ends. A talent's use only goes through the motions.
class YellowstoneActivatedAbility : public ActivatedAbility {
public:
    // A use keeps the length with which it began.
    float GetBaseDurationTime() const override {
        if (!abilityTime) abilityTime = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility);
        return *abilityTime;
    }

    DERIVED_FIELDS(ActivatedAbility, particles)

    // Her own spout, which runs while she is in the state.
    Ref<ParticleSystem> particles;

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        healthCut.StartHalving(*this, [](Zombie&) {});
    }

    void CleanupAbility() override {
        healthCut.RestoreHealth();
        abilityTime.reset();
    }

    HealthCut healthCut;
    mutable std::optional<float> abilityTime;
};

class YellowstoneAbilityState : public AbilityState<YellowstoneActivatedAbility> {
public:
    explicit YellowstoneAbilityState(Hero& hero) : AbilityState(hero, false, kTrack) {}

    void StopAllParticles(bool clear) override {
        ability().particles->Stop();
        if (clear) ability().particles->Clear();
    }

private:
    static constexpr int kTrack = 10;

    void PerformAbilityLogic(int step) override {
        if (step == 0) ability().particles->Play();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> YellowstoneActivatedAbility::CreateState() {
    return std::make_unique<YellowstoneAbilityState>(hero());
}

REGISTER_COMPONENT(YellowstoneActivatedAbility)
