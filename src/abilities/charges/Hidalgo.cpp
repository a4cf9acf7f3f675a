/*
 * Turns one activated ability into a leap that strikes an area. The state's Begin hooks
 * StartAbility to the end of the first animation; StartAbility adds the weapon effects and starts
 * the routine that flies the hero along an arc, calls Land, puts her back and plays the exit
 * animation. The saved position doubles as the flag for an unfinished leap: EndAbility, reached
 * both from the state's End and from CleanupAbility, restores the hero while it is set and then
 * empties it, so a second call changes nothing more.
 */
#include <optional>

#include "abilities/charges/Leaping.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/curves/AnimationCurveExtensions.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Flies head first onto the strongest zombie, once her first animation has launched her, and hits all around it.
class HidalgoActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        // Adds up the three phases, so a first animation of 1.5 s, a jump of 1 s and an exit of
        // 0.5 s give 3 s. Without a state there is nothing to measure, and the result is 0.
        const ActivatedAbilityHeroState* state = hero().activatedState;
        return state ? state->GetAnimDuration() + jumpDuration + state->GetExitAnimationDuration() : 0;
    }

    void StartAbility(TrackRef) {
        SkillUtils::AddWeaponEffects({.hero = &hero(),
                                      .buffDurationType = BuffDurationType::while_ability_active,
                                      .skillTreeNode = GetNode(AbilityId::AbilityPowerModifier)});
        StartRoutine(IE_JumpOnZombies());
    }

    void EndAbility() {
        StopAllRoutines();
        // The visuals are hidden only after the position has been saved, so an empty position
        // means that there is nothing to undo.
        if (!heroRefPosition) return;
        ReturnToSlot();
        heroRefPosition.reset();
        hero().common->DisplayAllVisuals(true);
    }

    void Finish() override {
        ActivatedAbility::Finish();
        // One roll decides for the whole field: either every active zombie turns on her or none
        // does.
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier))) return;
        for (Zombie* zombie : LevelManager::instance()->activeZombies) zombie->SetTarget(&hero());
    }

    DERIVED_FIELDS(ActivatedAbility, jumpDuration, damageRadius, curvePoint, jumpCurve, impactParticles, bodyBoneName)

private:
    static constexpr Vec3 kLandingAngles{0, 0, -90};

    void OnStart() override {
        ActivatedAbility::OnStart();
        // The leap joins the curve at curvePoint, not at its beginning, so a curve that is 0 there
        // is refused before the first use.
        if (jumpCurve.Evaluate(curvePoint) == 0) throw GameError("jumpCurve must not be 0 at curvePoint");
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { EndAbility(); }

    Routine IE_JumpOnZombies() {
        heroRefPosition = transform().position();
        heroRefRotation = transform().rotation();
        hero().common->DisplayAllVisuals(false);
        // Read before the pose is snapped, so that the arc is built from where the body was at
        // launch.
        const Vec3 body = hero().skeleton->GetBone(bodyBoneName).worldPosition();
        SnapToCurrentAnimation(hero());

        const Vec3 end = ChooseLanding(hero());
        // The body's height goes in separately as body.y, beside the flattened points.
        const auto arc = AnimationCurveExtensions::GetOffsetsForLine(jumpCurve, Ground::Flat(body), Ground::Flat(end),
                                                                     body.y, curvePoint);
        // A jumpDuration of 0 skips the loop, so the division by it is never reached. Progress
        // stays below 1, which is why Land is given the end point itself.
        for (float jumpTime = Time::delta(); jumpTime < jumpDuration; jumpTime += Time::delta()) {
            const float progress = jumpTime / jumpDuration;
            transform().SetRotation(glm::slerp(heroRefRotation, Math::Euler(kLandingAngles), progress));
            // Progress is mapped onto the rest of the curve: with curvePoint 0.2, half of the jump
            // time is 0.6 along the curve.
            transform().SetPosition(AnimationCurveExtensions::EvaluateOnLine(
                jumpCurve, Math::Lerp(curvePoint, 1.0f, progress), arc.newStart, end, arc.height));
            co_await NextFrame();
        }
        Land(end);
        co_await EndOfFrame();
        // Leaves heroRefPosition set, so that EndAbility still runs in full and shows the visuals
        // again.
        ReturnToSlot();
        hero().activatedState->PlayExitAnimation();
        SnapToCurrentAnimation(hero());
    }

    void Land(Vec3 position) {
        PlayParticlesInstant(impactParticles, transform().position());
        SoundManager::instance()->PlaySound("ability_quake");
        const float percent = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility);
        // A percent of 250 deals 2.5 times the base damage.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (percent / 100);
        List<Ref<Zombie>> hitZombies;
        DamageManager::instance()->DealDamageAoE(
            SkillUtils::AbilityHit(hero(), damage, position, {0, -1, 0}, RagdollDamageHint::Ability), damageRadius,
            &hitZombies);
        // Rolled once for the landing, so either all survivors become vulnerable or none. The
        // check on each zombie is needed because the blast may just have killed it.
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2))) return;
        for (Zombie* zombie : hitZombies) {
            if (SkillUtils::IsAliveInPlay(zombie))
                zombie->ApplyDebuffStates(ZombieDebuff::Vulnerable, activeDurationTimer, &hero(), 0);
        }
    }

    void ReturnToSlot() {
        transform().SetPosition(*heroRefPosition);
        transform().SetRotation(heroRefRotation);
    }

    float jumpDuration = 1;
    float damageRadius = 35;
    // How far along the arc the leap begins.
    float curvePoint = 0.2f;
    Curve jumpCurve;
    Ref<GameObject> impactParticles;
    std::string bodyBoneName = "body";

    // Empty until this use has left the ground.
    std::optional<Vec3> heroRefPosition;
    // Has a meaning only while heroRefPosition is set, since the two are saved together.
    Quat heroRefRotation;
};

class HidalgoAbilityState : public AbilityState<HidalgoActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        trackEntry->onComplete.Add({&ability(), &HidalgoActivatedAbility::StartAbility});
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        // Also covers a use that is cut off in mid-air, which would otherwise leave her away from
        // her slot and her visuals hidden.
        ability().EndAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> HidalgoActivatedAbility::CreateState() {
    return std::make_unique<HidalgoAbilityState>(hero());
}

REGISTER_COMPONENT(HidalgoActivatedAbility)
