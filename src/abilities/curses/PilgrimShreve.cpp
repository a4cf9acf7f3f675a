#include "abilities/curses/HealthCut.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "heroes/stats/AbilityId.h"

// Keeps every zombie confused while it is active. A talent may also cut their health, for a time of its own.
class PilgrimShreveActivatedAbility : public ActivatedAbility {
public:
    static constexpr std::string_view kEvent = "ABILITY_FX_01_PILGRIM";

    float GetBaseDurationTime() const override {
        return GetNode(AbilityId::HeroAbility) ? NodeValue(AbilityId::HeroAbility) + 0.5f : 0;
    }

    void TurkeyShootEnhancements() {
        turkeyParticles->Play();
        healthCut.RollTalent(*this, GetNode(AbilityId::AbilityPowerModifier));
    }

    void StopAllParticles(bool clear) override {
        ActivatedAbility::StopAllParticles(clear);
        turkeyParticles->Stop();
        if (clear) turkeyParticles->Clear();
    }

    DERIVED_FIELDS(ActivatedAbility, turkeyParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE || activeDurationTimer <= 0) return;
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            if (!zombie->IsDead() && !zombie->HasEffect(ZombieDebuff::Confused))
                zombie->ApplyDebuffStates(ZombieDebuff::Confused, activeDurationTimer, &hero(), 0);
        }
    }

    void OnDestroy() override {
        healthCut.RestoreHealth();
        ActivatedAbility::OnDestroy();
    }

    Ref<ParticleSystem> turkeyParticles;
    HealthCut healthCut;
};

using PilgrimShreveAbilityState =
    EventForwardingState<PilgrimShreveActivatedAbility, &PilgrimShreveActivatedAbility::TurkeyShootEnhancements>;

std::unique_ptr<ActivatedAbilityHeroState> PilgrimShreveActivatedAbility::CreateState() {
    return std::make_unique<PilgrimShreveAbilityState>(hero());
}

REGISTER_COMPONENT(PilgrimShreveActivatedAbility)
