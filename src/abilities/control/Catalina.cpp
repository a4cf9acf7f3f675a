#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/util/RandomLists.h"
#include "engine/base/Random.h"
#include "heroes/stats/AbilityId.h"

// Puts the zombies to sleep as they come in, for as long as she swings her watch. With luck a few of them first lose
// half their health or more.
class CatalinaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    // This is no hit: a zombie left without health dies at its next one.
    void DrainRandomZombies() const {
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier))) return;
        List<Ref<Zombie>> victims = LevelManager::instance()->activeZombies;
        const float most = std::max(NodeValue(AbilityId::AbilityPowerModifier), 0.0f);
        while (static_cast<float>(victims.count()) > most) RemoveRandom(victims);
        for (Zombie* zombie : victims) zombie->TakeDamage(zombie->hp * Random::Range(kLeastDrain, 1.0f));
    }

private:
    static constexpr float kLeastDrain = 0.5f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class CatalinaAbilityState : public AbilityState<CatalinaActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        _hero->ResetLookAt();
        ability().DrainRandomZombies();
    }

    void Update(float dt) override {
        AbilityState::Update(dt);
        SkillUtils::CatchEnteringZombies(ability(), ZombieDebuff::Sleeping);
    }
};

std::unique_ptr<ActivatedAbilityHeroState> CatalinaActivatedAbility::CreateState() {
    return std::make_unique<CatalinaAbilityState>(hero());
}

REGISTER_COMPONENT(CatalinaActivatedAbility)
