#include "abilities/throws/LobbingAbility.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/driver/LevelManager.h"
#include "heroes/stats/AbilityId.h"

// Lobs a grenade, or two, at one of the strongest zombies. One that is still in the air vanishes as the use ends.
class KinshasaActivatedAbility : public LobbingAbility {
public:
    void ThrowGrenade() {
        const Ref<Transform> grenade = MakeGrenade(*grenadeTemplate);
        Spotlight(*grenade);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false);
        StartRoutine(Move(grenade, {HandPoint(hero()), target, grenadeAnimationCurve, kArcHeight}));
    }

private:
    static constexpr float kArcHeight = 20;
    static constexpr float kDegreesPerSecond = -500;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { Cleanup(); }

    Routine Move(Ref<Transform> grenade, Arc arc) {
        co_await Tumble(grenade, arc, grenadeAnimTime, kDegreesPerSecond);
        const List<Ref<Zombie>> hitZombies = HitAround(*grenade, SkillUtils::BlastDamage(*this));
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2)))
            Stun(hitZombies, NodeSecondaryValue(AbilityId::AbilityPowerModifier2));
        Burst(*grenade, grenade->position());
    }
};

class KinshasaAbilityState
    : public FireForwardingState<KinshasaActivatedAbility, &KinshasaActivatedAbility::ThrowGrenade> {
public:
    using FireForwardingState::FireForwardingState;

    void Begin(HeroState* lastState) override {
        FireForwardingState::Begin(lastState);
        AimForThrow(*_hero);
        const bool twice = SkillUtils::Roll(ability().NodeValue(AbilityId::AbilityPowerModifier));
        PlayAlone(twice ? "abillity_Kinshasa_02" : "abillity_Kinshasa");
    }
};

std::unique_ptr<ActivatedAbilityHeroState> KinshasaActivatedAbility::CreateState() {
    return std::make_unique<KinshasaAbilityState>(hero());
}

REGISTER_COMPONENT(KinshasaActivatedAbility)
