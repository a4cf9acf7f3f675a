/*
 * Lends the squad a weapon effect, then starts a routine that offers the zombies in play to one
 * shared strike on every frame until the active duration has run out. Cleanup stops the routine.
 */
#include "abilities/blasts/ConfusingStrike.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Opens a field that strikes each zombie once, latecomers included, and may confuse it. Meanwhile the squad has the
// weapon effect of her first enhancement.
class RenoActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
        StartRoutine(IE_MonitorField());
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine IE_MonitorField() {
        // Lives as long as the routine and is never told to start over, so a zombie struck in one
        // frame is passed over in all later ones.
        ConfusingStrike strike(*this, nullptr);
        for (float secondsLeft = GetActiveDurationTime(); secondsLeft > 0;) {
            // Taken off after the loop's test, so a frame that begins with 0.01 seconds left still
            // strikes.
            secondsLeft -= Time::delta();
            for (Zombie* zombie : SkillUtils::ZombiesInPlay()) strike.HitOnce(*zombie);
            co_await NextFrame();
        }
    }
};

using RenoAbilityState = BeginForwardingState<RenoActivatedAbility, &RenoActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> RenoActivatedAbility::CreateState() {
    return std::make_unique<RenoAbilityState>(hero());
}

REGISTER_COMPONENT(RenoActivatedAbility)
