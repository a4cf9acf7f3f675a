#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// A camera flash that hurts every zombie, and blinds the survivors for good.
class BurbankActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        return GetNode(AbilityId::HeroAbility) ? NodeSecondaryValue(AbilityId::HeroAbility) + kExtraSeconds : 0;
    }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return ActivatedAbility::GetBaseAbilityDamage(target) * NodeValue(AbilityId::HeroAbility) / 100;
    }

    void DoAbility() const {
        const DamageInformation flash = SkillUtils::AbilityHit(
            hero(), GetBaseAbilityDamage(nullptr), transform().position(), {0, 1, 0}, RagdollDamageHint::None);
        const List<Ref<Zombie>>& wave = LevelManager::instance()->activeZombies;
        for (Zombie* zombie : List(wave)) zombie->Hit(flash);
        for (Zombie* zombie : List(wave)) zombie->ApplyDebuffStates(ZombieDebuff::Blinded, kForGood, &hero(), 0);
    }

private:
    static constexpr float kExtraSeconds = 0.5f;
    static constexpr float kForGood = 999999;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class BurbankAbilityState : public AbilityState<BurbankActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        _hero->ResetLookAt();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "FIRE") ability().DoAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BurbankActivatedAbility::CreateState() {
    return std::make_unique<BurbankAbilityState>(hero());
}

REGISTER_COMPONENT(BurbankActivatedAbility)
