/*
 * Cuts the zombies behind the mower's front at a steady rate that does not depend on the frame
 * rate, and offers each of them a vulnerability with every cut. An event of the fire animation
 * starts the routine, which runs while the ability's timer is above 0. The end of the state stops
 * it and releases the held objects. No list of victims is kept, because the same zombie is meant
 * to be cut again and again.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Rides his mower, which is part of his puppet, down the road. Every zombie behind its front is cut sixty times a
// second.
class GenevaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }
    void StartAbility() { StartRoutine(ApplyAbilityDamage()); }

    // Cleanup alone stops the cutting but leaves the held objects; only this call, made when the
    // state ends, releases them too.
    void EndAbility() {
        CleanupAbility();
        objectsToRelease.Release();
    }

    DERIVED_FIELDS(ActivatedAbility, abilityTime, boneOffsetOnX, bloodParticles)

private:
    static constexpr float kCutsPerSecond = 60;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine ApplyAbilityDamage() {
        // Built once and used for every cut, so the percentage stays the same for the whole ride.
        AbilityDamageParameter damage =
            SkillUtils::Strike(*this, AbilityTargetType::SingleZombie, AbilityDamageType::SpecialDamage,
                               SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles);
        AbilityDebuffParamter vulnerability{.debuffToApply = ZombieDebuff::Vulnerable,
                                            .targetType = AbilityTargetType::SingleZombie,
                                            .basedOnChance = true,
                                            .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                            .sourceHero = &hero(),
                                            .debuffDuration = GetActiveDurationTime()};
        const BoneRef truckFront = hero().skeleton->GetBone("truck_front");
        // Starts at 1, so the first cut comes at once. A frame of 1/30 second adds 2 and makes two
        // cuts; frames of 1/120 add 0.5 each, so every second one cuts. What is left over, even
        // below 0, carries on to the next frame and keeps the rate true.
        for (float cutsDue = 1; activeDurationTimer > 0; cutsDue += Time::delta() * kCutsPerSecond) {
            // Read once per frame, so several cuts in a slow frame share the same line. With an
            // offset of 0 it lies exactly at the bone.
            const float line = truckFront.worldPosition().x - boneOffsetOnX;
            // Rounded, so that a frame of a sixtieth of a second never gets none or two.
            for (; cutsDue > 0.5f; --cutsDue) {
                // Asked for again at each cut, so a zombie that an earlier cut in the same frame
                // took out of play is not cut again.
                for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
                    // Only x is compared, so depth does not matter and zombies far behind the
                    // mower are cut as well.
                    if (zombie->transform().position().x < line)
                        SkillUtils::HitAndDebuff(*zombie, damage, vulnerability);
                }
            }
            co_await NextFrame();
        }
    }

    float abilityTime = 0;
    // Taken off the bone's x, so below 0 the mower cuts ahead of it.
    float boneOffsetOnX = 0;
    Ref<GameObject> bloodParticles;
};

class GenevaAbilityState : public AbilityState<GenevaActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        ability().EndAbility();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        // The ride does not begin with the state: the cutting waits for one of these two events.
        if (event.name == _heroEvents->fire || event.name == _heroEvents->fireSecondGun) ability().StartAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> GenevaActivatedAbility::CreateState() {
    return std::make_unique<GenevaAbilityState>(hero());
}

REGISTER_COMPONENT(GenevaActivatedAbility)
