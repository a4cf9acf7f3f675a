#include "abilities/throws/LobbingAbility.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Lobs dynamite high over the field at one of the strongest zombies. Once enhanced, its blast may stun.
class CheyenneActivatedAbility : public LobbingAbility {
public:
    void ThrowGrenade() {
        const Ref<Transform> grenade = MakeGrenade(*grenadeTemplate);
        Spotlight(*grenade);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false) + kAboveTarget;
        StartRoutine(Move(grenade, {HandPoint(hero()), target, grenadeAnimationCurve, kArcHeight}));
    }

private:
    static constexpr Vec3 kAboveTarget{0, 10, 0};
    static constexpr float kArcHeight = 20;
    static constexpr float kDegreesPerSecond = -1000;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine Move(Ref<Transform> grenade, Arc arc) {
        co_await Tumble(grenade, arc, grenadeAnimTime, kDegreesPerSecond);
        const List<Ref<Zombie>> hitZombies = HitAround(*grenade, SkillUtils::BlastDamage(*this));
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) {
            const float seconds = NodeSecondaryValue(AbilityId::AbilityPowerModifier);
            for (Zombie* zombie : hitZombies) zombie->ApplyDebuffStates(ZombieDebuff::Stunned, seconds, &hero(), 0);
        }
        Burst(*grenade, grenade->position());
    }
};

class CheyenneAbilityState : public AbilityState<CheyenneActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        AimForThrow(*_hero);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "THROW") ability().ThrowGrenade();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> CheyenneActivatedAbility::CreateState() {
    return std::make_unique<CheyenneAbilityState>(hero());
}

REGISTER_COMPONENT(CheyenneActivatedAbility)
