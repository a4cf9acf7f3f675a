/*
 * The state puts entering zombies to sleep in each update and has the component wake the field
 * when it ends. Nothing is recorded about who was caught, so the waking goes to every living
 * zombie.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

// Counts sheep, which puts the zombies to sleep as they come in. They may be drowsy afterwards.
class YumaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void WakeZombies() const {
        // Read once for the whole field, while each zombie gets its own roll against it.
        const float slowChance =
            SkillsManager::GetSkillTreeAndBuffsValue(&hero(), AbilityId::YumaSlow).ToFloat_Unsafe();
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            if (zombie->IsDead()) continue;
            if (SkillUtils::Roll(slowChance)) zombie->ApplyDebuffStates(ZombieDebuff::Slowed, kSlowSeconds, &hero(), 0);
            // Walking replaces whatever state the zombie is in, also for one that never slept.
            zombie->ChangeState(*zombie->walk);
        }
    }

private:
    static constexpr float kSlowSeconds = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class YumaAbilityState : public AbilityState<YumaActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Update(float dt) override {
        AbilityState::Update(dt);
        SkillUtils::CatchEnteringZombies(ability(), ZombieDebuff::Sleeping);
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        // Tied to the end of the state, so a use that is broken off wakes the zombies as well.
        ability().WakeZombies();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> YumaActivatedAbility::CreateState() {
    return std::make_unique<YumaAbilityState>(hero());
}

REGISTER_COMPONENT(YumaActivatedAbility)
