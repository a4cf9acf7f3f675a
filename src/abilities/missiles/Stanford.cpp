/*
 * Runs two routines side by side for one thrown epee. MoveObject carries it from the hand to
 * finalXPosition, and on the way deals the blow and rolls for the bleeding. AbilityProcessor reads
 * the position that results, picks up the zombies in the box and pulls them along x. Both use the
 * same flight time and the same half box, so what is struck and what is dragged stay in step.
 */
#include "abilities/missiles/Cutting.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Throws an epee down her lane, which hits the zombies that it passes, may make them bleed, and drags them along.
class StanfordActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void Throw() {
        constexpr auto kInTheBox = AbilityTargetType::Continuous_X_Z_Axes_Verification;
        const Ref<GameObject> epee = objectsToRelease.Take(epeeTemplate);
        const Vec3 start = hero().skeleton->GetBone(rangedBoneName).worldPosition() + Vec3(epeeXOffset, 0, 0);
        // Set before either routine starts, because AbilityProcessor reads the epee's position and
        // would otherwise depend on wherever the object was before.
        epee->transform().SetPosition(start);
        StartRoutine(AbilityProcessor(&epee->transform()));
        StartRoutine(SkillUtils::MoveObject(
            {.objectToMove = epee,
             .startingPosition = start,
             .targetPosition = {finalXPosition, start.y, start.z},
             .timeToReachTarget = timeToReachFinalPosition,
             .hideObjectOnArrival = true,
             .useAnimationCurve = true,
             .ac = animationCurve,
             .acHeightModifier = kArcHeight,
             .applyBehavior = true,
             .applyDamage = true,
             .damageParameter = SkillUtils::Strike(*this, kInTheBox, AbilityDamageType::PrimaryDamage,
                                                   NodeValue(AbilityId::HeroAbility), bloodParticles),
             .applyDebuff = true,
             // One roll for each zombie, however many frames it spends on the blade.
             .debuffParamter = {.debuffToApply = ZombieDebuff::Bleeding,
                                .targetType = kInTheBox,
                                .basedOnChance = true,
                                .checkChanceIndividually = true,
                                .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                .sourceHero = &hero(),
                                .addZombiesToWatchList = true},
             .positionThresholdOnX = xPositionOffset,
             .positionThresholdOnZ = zPositionOffset}));
    }

    DERIVED_FIELDS(ActivatedAbility, epeeTemplate, bloodParticles, finalXPosition, epeeXOffset, xPositionOffset,
                   zPositionOffset, abilityTime, timeToReachFinalPosition, animationCurve, rangedBoneName)

private:
    static constexpr float kArcHeight = 5;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    // Both locals belong to one throw, so an epee drags just the zombies that it caught itself.
    // The time is added before the work, so the frame that reaches the end of the flight is still
    // handled.
    Routine AbilityProcessor(Ref<Transform> epee) {
        ImpaledZombies attachedZombies;
        CatchTimer catchTimer;
        for (float elapsedTime = 0; elapsedTime < timeToReachFinalPosition;) {
            elapsedTime += Time::delta();
            // Catching comes before dragging, so a zombie caught in this frame is pulled along in
            // the same frame.
            if (catchTimer.IsDue()) Catch(epee->position(), attachedZombies);
            attachedZombies.DragTo(epee->position().x);
            co_await NextFrame();
        }
    }

    void Catch(Vec3 epee, ImpaledZombies& attachedZombies) const {
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            // Height plays no part: the epee starts at the hand, and just x and z are compared. By
            // default a zombie 4 ahead and 14 aside is caught, and one exactly 5 ahead is not.
            const Vec3 distance = glm::abs(zombie->transform().position() - epee);
            if (distance.x < xPositionOffset && distance.z < zPositionOffset) attachedZombies.Add(*zombie);
        }
    }

    Ref<GameObject> epeeTemplate;
    Ref<GameObject> bloodParticles;
    float finalXPosition = 50;
    float epeeXOffset = 1;
    // Half the box in which it catches.
    float xPositionOffset = 5;
    float zPositionOffset = 15;
    // The length of the use, apart from that of the flight: by default the epee arrives after 1 s
    // of the 5.
    float abilityTime = 5;
    float timeToReachFinalPosition = 1;
    Curve animationCurve;
    std::string rangedBoneName = "hand23";
};

using StanfordAbilityState = FireForwardingState<StanfordActivatedAbility, &StanfordActivatedAbility::Throw>;

std::unique_ptr<ActivatedAbilityHeroState> StanfordActivatedAbility::CreateState() {
    return std::make_unique<StanfordAbilityState>(hero());
}

REGISTER_COMPONENT(StanfordActivatedAbility)
