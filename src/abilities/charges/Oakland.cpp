/*
 * Carries the hero to a target and back in two routines, with damage dealt by animation events in
 * between. The end of the first animation calls StartAbility, which starts the leap out; after a
 * pause on the ground, flyAnimation plays, and its end starts the leap home, which finishes by
 * changing to the default state. The state forwards fire events to ApplyAbility, which acts only
 * while applyDamage is set. heroRefPosition marks a leap in progress: the callback that starts the
 * return and the method that restores the hero both do nothing when it is empty.
 */
#include <optional>

#include "abilities/charges/Leaping.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/heroes/HeroCommon.h"
#include "battle/driver/LevelManager.h"
#include "core/curves/AnimationCurveExtensions.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Leaps onto the strongest zombie, kicks it and all around it at each fire event, and leaps back. If the use is not
// over by then, she fights on.
class OaklandActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void StartAbility(TrackRef) {
        // The animation may complete when the use is already over, and then no leap must begin.
        if (hero().IsAbilityActive()) StartRoutine(PerformKarateJump());
    }

    void ApplyAbility() {
        // Fire events can also come outside the leap, for instance on the way home, and those must
        // do no harm.
        if (!applyDamage) return;
        const Vec3 position = transform().position();
        PlayParticlesInstant(impactParticles, position);
        const float damageToApply = SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility);

        AbilityDamageParameter toStrongest = SkillUtils::Strike(
            *this, AbilityTargetType::SingleZombie, AbilityDamageType::MeleeDamage, damageToApply, bloodParticles);
        // Copied before the target and the ragdoll hint are filled in, so that neither carries
        // over to the area strike.
        AbilityDamageParameter toAll = toStrongest;
        // Looked up afresh at each fire event, so the kick can land on another zombie than the one
        // she leapt at.
        toStrongest.targetZombie = LevelManager::instance()->AcquireStrongestTarget(&hero());
        toStrongest.ragdollDamageHint = RagdollDamageHint::Cut_Head;
        SkillUtils::ApplyAbilityDamage(toStrongest);

        toAll.targetType = AbilityTargetType::AreaOfEffect;
        // The area strike is centred on where she is now, not on the landing point that was chosen
        // at the start.
        toAll.damageLocation = toAll.damagePosition = position;
        toAll.damageRadius = damageRadiusToUse;
        SkillUtils::ApplyAbilityDamage(toAll);

        AbilityDebuffParamter confusion{.debuffToApply = ZombieDebuff::Confused,
                                        .basedOnChance = true,
                                        .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                        .sourceHero = &hero()};
        SkillUtils::ApplyDebuffToZombie(confusion);
    }

    void StopAbility() {
        StopAllRoutines();
        applyDamage = false;
        ReturnToPlace();
    }

    void ReturnToPlace() {
        // Reached from the end of the leap home and from StopAbility; whichever comes second finds
        // the position empty and leaves her alone.
        if (!heroRefPosition) return;
        transform().SetPosition(*heroRefPosition);
        heroRefPosition.reset();
        hero().common->DisplayAllVisuals(true);
    }

    DERIVED_FIELDS(ActivatedAbility, flyAnimation, kickAnimation, fallAnimation, flyBackAnimation, abilityTime,
                   damageRadiusToUse, bloodParticles, impactParticles, curvePoint, returnCurvePoint, jumpCurve,
                   timeToReachTarget, timeToStayOnGroundBeforeGoingBack, curvePointToStartKickFrom, spineYOffset,
                   bodyBoneName)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAbility(); }

    Routine PerformKarateJump() {
        applyDamage = true;
        heroRefPosition = transform().position();
        hero().common->DisplayAllVisuals(false);
        const Vec3 startPosition = BodyPosition();
        SnapToCurrentAnimation(hero());
        // Kept in a field because the leap home, a separate routine, starts its arc from the same
        // point.
        endPosition = ChooseLanding(hero());
        const auto arc = AnimationCurveExtensions::GetOffsetsForLine(jumpCurve, Ground::Flat(startPosition),
                                                                     {endPosition.x, spineYOffset, endPosition.z},
                                                                     startPosition.y, curvePoint);

        bool kicking = false;
        // Time is advanced before it is used and is capped, so the last pass stands exactly at the
        // end of the arc. With steps of 0.3 s and the default values, the factor runs through
        // 0.68, 0.92 and 1.
        for (float time = Time::delta(); time < timeToReachTarget;) {
            time += Time::delta();
            const float factor = Math::Lerp(curvePoint, 1.0f, std::min(time / timeToReachTarget, 1.0f));
            transform().SetPosition(
                AnimationCurveExtensions::EvaluateOnLine(jumpCurve, factor, arc.newStart, endPosition, arc.height));
            // The exchange lets the kick start once only. With the defaults, factor 0.6 is reached
            // halfway through the flight, as 0.2 + 0.8 * 0.5 = 0.6.
            if (factor >= curvePointToStartKickFrom && !std::exchange(kicking, true)) Play(kickAnimation, false);
            co_await NextFrame();
        }
        co_await Seconds(timeToStayOnGroundBeforeGoingBack);
        ReverseAnimation();
    }

    void ReverseAnimation() {
        // Must not loop, since its completion is what sends her home.
        Play(flyAnimation, false)->onComplete.Add({this, &OaklandActivatedAbility::IE_ReverseAnimation});
    }

    void IE_ReverseAnimation(TrackRef) {
        // StopAbility may have emptied the position before this callback comes, and the routine
        // reads it without a check.
        if (heroRefPosition) StartRoutine(PerformKarateJumpReversed());
    }

    Routine PerformKarateJumpReversed() {
        const Vec3 home = *heroRefPosition;
        // Home is the start of this line and the target its end, so the curve is travelled
        // backwards, from 1 - curvePoint down to 0. The body's height is read before the next
        // animation changes the pose.
        const auto arc = AnimationCurveExtensions::GetOffsetsForLine(jumpCurve, home, Ground::Flat(endPosition),
                                                                     BodyPosition().y, 1 - curvePoint, true);
        applyDamage = false;
        Play(flyBackAnimation, true);
        SnapToCurrentAnimation(hero());

        // Doubles as the mark that the fall has begun. The last pass of the loop brings the factor
        // to 0, so returnCurvePoint must not be negative, or the wait after the loop would have no
        // track to look at.
        TrackRef fall;
        for (float time = Time::delta(); time < timeToReachTarget;) {
            time += Time::delta();
            const float progress = std::min(time / timeToReachTarget, 1.0f);
            const float factor = Math::Lerp(1 - curvePoint, 0.0f, progress);
            // The added height grows with progress, from 0 through 2.65 at half time to the full
            // 5.3 of the default offset.
            transform().SetPosition(
                AnimationCurveExtensions::EvaluateOnLine(jumpCurve, factor, home, arc.newStart, arc.height) +
                Vec3(0, spineYOffset * progress, 0));
            // With the defaults the factor falls from 0.8 to 0, so it passes 0.2 when three
            // quarters of the time are gone.
            if (factor <= returnCurvePoint && !fall) fall = Play(fallAnimation, false);
            co_await NextFrame();
        }
        while (!fall->IsComplete()) co_await NextFrame();
        // Puts her exactly on the saved place, whatever height the arc ended at, and shows the
        // visuals again.
        ReturnToPlace();
        hero().ChangeToDefaultState();
    }

    Vec3 BodyPosition() const { return hero().skeleton->GetBone(bodyBoneName).worldPosition(); }
    // Replaces whatever plays on track 0 and returns the new entry, so that callers can wait for
    // its end.
    TrackRef Play(const std::string& animation, bool loop) const {
        return hero().skeleton->state().SetAnimation(0, animation, loop);
    }

    // Before the return, at the target, as she comes home, and on the way home.
    std::string flyAnimation;
    std::string kickAnimation;
    std::string fallAnimation;
    std::string flyBackAnimation;
    // The whole of both leaps must fit.
    float abilityTime = 3;
    float damageRadiusToUse = 35;
    Ref<GameObject> bloodParticles;
    Ref<GameObject> impactParticles;
    // How far along its arc a leap begins, and how far from home the fall does.
    float curvePoint = 0.2f;
    float returnCurvePoint = 0.2f;
    Curve jumpCurve;
    float timeToReachTarget = 1;
    float timeToStayOnGroundBeforeGoingBack = 0.5f;
    float curvePointToStartKickFrom = 0.6f;
    // The height at which the return ends.
    float spineYOffset = 5.3f;
    std::string bodyBoneName = "body";

    // Set from the leap until the return.
    bool applyDamage = false;
    // Empty until this use has left the ground.
    std::optional<Vec3> heroRefPosition;
    // Written by the leap out and read by the leap home.
    Vec3 endPosition{};
};

class OaklandAbilityState
    : public FireForwardingState<OaklandActivatedAbility, &OaklandActivatedAbility::ApplyAbility> {
public:
    using FireForwardingState::FireForwardingState;

    void Begin(HeroState* lastState) override {
        FireForwardingState::Begin(lastState);
        // Holds the leap back until the opening animation has played to its end.
        trackEntry->onComplete.Add({&ability(), &OaklandActivatedAbility::StartAbility});
    }
};

std::unique_ptr<ActivatedAbilityHeroState> OaklandActivatedAbility::CreateState() {
    return std::make_unique<OaklandAbilityState>(hero());
}

REGISTER_COMPONENT(OaklandActivatedAbility)
