/*
 * Plays a flourish and then hands the hero over to a routine that keeps the gun loaded and moves
 * the aim along the wave. The state rolls the talent as it begins and calls StartAbility when its
 * animation completes. From then on the ability holds the hero to the gun until SprayTheWave or
 * the cleanup lets go.
 */
#include "abilities/gunplay/Sprees.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"

// After a flourish she sprays the wave with harder shots and never reloads. Her talent may make the zombies swoon.
class MiamiActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeChance(AbilityId::HeroAbility); }

    // Rolled once per use and kept, because the result is needed only after the flourish.
    void RollSwooning() { applySwooningEffect = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier)); }

    void StartAbility() {
        SkillUtils::HoldToGun(hero());
        // The node gives the total percentage, so 160 adds 60.
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility) - 100,
                            BuffDurationType::while_ability_active, 0);
        NotificationCenter::PostNotification("InvalidateCache");
        StartRoutine(SprayTheWave(*this, applySwooningEffect ? ZombieDebuff::Swooning : ZombieDebuff::None));
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        StopAllRoutines();
        // A routine stopped midway doesn't get to its own release of the forced state, and the
        // hero would stay held to the gun.
        hero().forcedState = nullptr;
    }

    bool applySwooningEffect = false;
};

// The flourish is a sequence of one animation.
class MiamiAbilityState : public AbilityState<MiamiActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().RollSwooning();
    }

private:
    void OnAnimationComplete(TrackRef entry) override {
        AbilityState::OnAnimationComplete(entry);
        ability().StartAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> MiamiActivatedAbility::CreateState() {
    return std::make_unique<MiamiAbilityState>(hero());
}

REGISTER_COMPONENT(MiamiActivatedAbility)
