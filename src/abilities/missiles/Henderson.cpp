#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "engine/base/Random.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Throws knives at zombies picked at random. Each knife hits all whom it passes once and leaves them bleeding, and the
// squad's weapons gain the effect of her talent.
class HendersonActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        startingPosition = hero().skeleton->GetBone(knifeBoneName).worldPosition();
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
    }

    void Shoot() {
        const Ref<GameObject> knife = objectsToRelease.Take(knifeTemplate);
        knife->transform().SetPosition(startingPosition);
        constexpr auto kPassed = AbilityTargetType::Continuous_X_Z_Axes_Verification;
        StartRoutine(SkillUtils::MoveObject({
            .objectToMove = knife,
            .movementType = AbilityObjectMovementType::SpeedBased,
            .startingPosition = startingPosition,
            .targetPosition = PickTarget(),
            .movementSpeed = knifeSpeed,
            .hideObjectOnArrival = true,
            .lookAtTarget = true,
            .updateRotation = true,
            .isArrowRotation = true,
            .applyBehavior = true,
            .applyDamage = true,
            .damageParameter = SkillUtils::Strike(*this, kPassed, AbilityDamageType::PrimaryDamage,
                                                  NodeValue(AbilityId::HeroAbility), bloodParticles),
            .applyDebuff = true,
            .debuffParamter = {.debuffToApply = ZombieDebuff::Bleeding,
                               .targetType = kPassed,
                               .sourceHero = &hero(),
                               .debuffDuration = GetActiveDurationTime()},
            .positionThresholdOnX = xPositionOffset,
            .positionThresholdOnZ = zPositionOffset,
        }));
    }

    DERIVED_FIELDS(ActivatedAbility, knifeTemplate, bloodParticles, knifeSpeed, knifeYOffset, knifeBoneName,
                   xPositionOffset, zPositionOffset)

private:
    static constexpr int kPoolSize = 20;
    static constexpr Vec3 kMiddleOfTheRoad{0, 5, 0};

    void OnStart() override {
        ActivatedAbility::OnStart();
        PoolManager::instance()->CreatePool(knifeTemplate, kPoolSize);
        PoolManager::instance()->CreatePool(bloodParticles, kPoolSize);
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    // The last zombie of the wave is aimed at only when it is alone.
    Vec3 PickTarget() const {
        const List<Ref<Zombie>>& zombies = LevelManager::instance()->activeZombies;
        if (zombies.empty()) return kMiddleOfTheRoad;
        const int index = Random::Range(0, std::max(zombies.count() - 1, 1));
        return zombies[index]->transform().position() + Vec3(0, knifeYOffset, 0);
    }

    Ref<GameObject> knifeTemplate;
    Ref<GameObject> bloodParticles;
    float knifeSpeed = 10;
    // How high above a zombie's feet she aims.
    float knifeYOffset = 7;
    std::string knifeBoneName = "hand23";
    // Half the box that a knife reaches.
    float xPositionOffset = 5;
    float zPositionOffset = 10;
    Vec3 startingPosition{};
};

class HendersonAbilityState : public AbilityState<HendersonActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().StartAbility();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == _heroEvents->fire) ability().Shoot();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> HendersonActivatedAbility::CreateState() {
    return std::make_unique<HendersonAbilityState>(hero());
}

REGISTER_COMPONENT(HendersonActivatedAbility)
