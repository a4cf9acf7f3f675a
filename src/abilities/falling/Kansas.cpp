#include "abilities/falling/FallingItems.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Flies over the field, dropping bombs between the fire event and FIRE_STOP. Each strikes every zombie in play.
class KansasActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    // She begins no pass that she cannot end above her place, so a longer use is a whole pass longer. Then she lands.
    float GetActiveDurationTime() const override {
        const float pass = hero().skeleton->FindAnimation("ability_pass")->duration();
        const float takeoff = hero().activatedState->GetAnimDuration() - pass;
        const float passes = (ActivatedAbility::GetActiveDurationTime() - takeoff) / pass;
        return takeoff + std::ceil(passes - kRoundingSlack) * pass + hero().activatedState->GetExitAnimationDuration();
    }

    void StartAbility() {
        allowBombDrop = false;
        AbilityDebuffParamter slow{.debuffToApply = ZombieDebuff::Slowed,
                                   .basedOnChance = true,
                                   .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                   .sourceHero = &hero(),
                                   .debuffDuration = GetActiveDurationTime()};
        SkillUtils::ApplyDebuffToZombie(slow);
        StartRoutine(AbilityProcessor());
    }

    bool allowBombDrop = false;

    DERIVED_FIELDS(ActivatedAbility, bombTemplate, impactParticles, explosionParticles, explosionScale,
                   delayBeforeExplosion, timeBetweenBombs, bombTimeToReachGround, XOffsetToStopBombing)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine AbilityProcessor() {
        const BoneRef dropBone = hero().skeleton->GetBone("ability_Kansas_bomb");
        // Only the flight is rounded up, and not the bombing.
        const float checkDuration = ActivatedAbility::GetActiveDurationTime();
        float nextBombTime = 0;
        for (float elapsedTime = 0; elapsedTime < checkDuration; elapsedTime += Time::delta()) {
            if (!allowBombDrop || dropBone.worldPosition().x > XOffsetToStopBombing) {
                nextBombTime = std::max(nextBombTime, elapsedTime);
            } else if (elapsedTime >= nextBombTime) {
                // Counted from when it was due, so that the frame rate adds no bomb and takes none.
                nextBombTime += timeBetweenBombs;
                StartRoutine(DropBomb(dropBone.worldPosition()));
            }
            co_await NextFrame();
        }
    }

    Routine DropBomb(Vec3 startingPosition) {
        const Vec3 targetPosition{startingPosition.x, 0,
                                  FallingItems::NearRowOf(LevelManager::instance()->GetRandomHeroFromLevel())};
        AbilityDamageParameter damage =
            SkillUtils::Strike(*this, AbilityTargetType::AllZombies, AbilityDamageType::PrimaryDamage,
                               NodeSecondaryValue(AbilityId::HeroAbility), nullptr);
        damage.playEffectOnDamage = false;
        const ObjectTransporterParamter fall{
            .objectToMove = objectsToRelease.Take(bombTemplate),
            .startingPosition = startingPosition,
            .targetPosition = targetPosition,
            .timeToReachTarget = bombTimeToReachGround,
            .hideObjectOnArrival = true,
            .applyBehavior = true,
            .applyDamage = true,
            .damageParameter = damage,
            .playEffectsOnArrival = true,
            .abilityEffectParameterList = {
                {.effectToPlay = impactParticles, .targetPosition = targetPosition, .usedParticles = &objectsToRelease},
                {.effectToPlay = explosionParticles,
                 .delayBeforePlayingEffect = delayBeforeExplosion,
                 .targetPosition = targetPosition,
                 .particlesScale = explosionScale,
                 .usedParticles = &objectsToRelease}}};
        co_await SkillUtils::MoveObject(fall);
        SoundManager::instance()->PlaySound("ability_shell_burst");
    }

    // Of a pass.
    static constexpr float kRoundingSlack = 0.01f;

    Ref<GameObject> bombTemplate;
    Ref<GameObject> impactParticles;
    Ref<GameObject> explosionParticles;
    float explosionScale = 8;
    float delayBeforeExplosion = 0.05f;
    float timeBetweenBombs = 0.2f;
    float bombTimeToReachGround = 0.5f;
    // The x beyond which no bomb is dropped.
    float XOffsetToStopBombing = 35;
};

class KansasAbilityState
    : public LandingInTime<BeginForwardingState<KansasActivatedAbility, &KansasActivatedAbility::StartAbility>> {
public:
    using LandingInTime::LandingInTime;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        LandingInTime::ProcessEvent(entry, event);
        if (event.name == _heroEvents->fire) ability().allowBombDrop = true;
        if (event.name == "FIRE_STOP") ability().allowBombDrop = false;
    }
};

std::unique_ptr<ActivatedAbilityHeroState> KansasActivatedAbility::CreateState() {
    return std::make_unique<KansasAbilityState>(hero());
}

REGISTER_COMPONENT(KansasActivatedAbility)
