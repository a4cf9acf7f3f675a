#include "abilities/blasts/ConfusingStrike.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Swings an anchor, which is part of his puppet, up and down the road. Each sweep strikes the zombies that it passes,
// at any depth, and may confuse them.
class NorfolkActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() { StartRoutine(MonitorAnchorPosition()); }

    void StopAbility() {
        StopAllRoutines();
        objectsToRelease.Release();
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, anchorRadius)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAbility(); }

    Routine MonitorAnchorPosition() {
        const BoneRef anchorBone = hero().skeleton->GetBone("abillity_norfolk_tip");
        ConfusingStrike strike(*this, bloodParticles);
        for (float secondsLeft = GetActiveDurationTime(); secondsLeft > 0;) {
            secondsLeft -= Time::delta();
            const float anchorX = anchorBone.worldPosition().x;
            if (HasTurned(anchorX)) strike.StartOver();
            for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
                if (std::abs(anchorX - zombie->transform().position().x) <= anchorRadius) strike.HitOnce(*zombie);
            }
            co_await NextFrame();
        }
    }

    // Standing still, as in a pause, is no turn.
    bool HasTurned(float anchorX) {
        const float movement = anchorX - std::exchange(oldAnchorX, anchorX);
        return movement != 0 && std::exchange(swingsBack, movement < 0) != (movement < 0);
    }

    Ref<GameObject> bloodParticles;
    // How far along the road it strikes to either side.
    float anchorRadius = 12;
    float oldAnchorX = 0;
    bool swingsBack = false;
};

class NorfolkAbilityState
    : public BeginForwardingState<NorfolkActivatedAbility, &NorfolkActivatedAbility::StartAbility> {
public:
    using BeginForwardingState::BeginForwardingState;

    void End(HeroState* nextState) override {
        BeginForwardingState::End(nextState);
        ability().StopAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> NorfolkActivatedAbility::CreateState() {
    return std::make_unique<NorfolkAbilityState>(hero());
}

REGISTER_COMPONENT(NorfolkActivatedAbility)
