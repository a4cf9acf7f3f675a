/*
 * Prepares a debuff and a taunt when the ability begins, then sends a piercing arrow when the
 * state calls for the shot. StartAbility has to come first, since it stores the point from which
 * Shoot launches. PiercingShot picks the target and fills in the flight and the damage, and the
 * routine started here moves the arrow. Debuff, taunt and arrow do not depend on one another's
 * outcome.
 */
#include "abilities/missiles/PiercingShot.h"
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Shoots an arrow at a zombie picked at random, through all that are in its way. His talents may weaken the field, and
// set it on another hero.
class DarringtonActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // Read once here, so the arrow leaves from where the bone was as the ability began, even
        // if the animation has moved it by the time of the shot.
        startingPosition = hero().skeleton->GetBone(rangedBoneName).worldPosition();
        AbilityDebuffParamter weakening{.debuffToApply = ZombieDebuff::Incapacitated,
                                        .basedOnChance = true,
                                        .chance = NodeChance(AbilityId::AbilityPowerModifier2),
                                        .sourceHero = &hero(),
                                        .debuffDuration = GetActiveDurationTime()};
        SkillUtils::ApplyDebuffToZombie(weakening);
        // Runs as a routine beside the ability, so CleanupAbility can cut it short.
        StartRoutine(
            SkillUtils::TauntAllZombies({.basedOnChance = true,
                                         .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                         .targetHero = LevelManager::instance()->GetRandomHeroFromLevel(&hero()),
                                         .tauntDuration = GetActiveDurationTime(),
                                         .frameOptimizer = kFramesBetweenTaunts},
                                        tauntedZombies));
    }

    void Shoot() {
        const PiercingShot arrow{.missileTemplate = arrowTemplate,
                                 .bloodParticles = bloodParticles,
                                 .start = startingPosition,
                                 .speed = arrowSpeed,
                                 .aimHeight = arrowYOffset,
                                 .reachOnX = xPositionOffset,
                                 .reachOnZ = zPositionOffset};
        // Launch merely describes the flight; the arrow does not travel until this routine runs.
        // It carries no debuff, as the weakening was dealt out in StartAbility.
        StartRoutine(SkillUtils::MoveObject(arrow.Launch(*this)));
    }

    DERIVED_FIELDS(ActivatedAbility, arrowTemplate, bloodParticles, arrowSpeed, arrowYOffset, xPositionOffset,
                   zPositionOffset, rangedBoneName)

private:
    static constexpr int kFramesBetweenTaunts = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // Ends the taunt routine as well as the flight, since both were started on this component.
    void CleanupAbility() override { StopAllRoutines(); }

    Ref<GameObject> arrowTemplate;
    Ref<GameObject> bloodParticles;
    float arrowSpeed = 10;
    float arrowYOffset = 7;
    // Half the box that the arrow reaches.
    float xPositionOffset = 5;
    // With 5 and 10 the box measures 10 on x and 20 on z around the arrow.
    float zPositionOffset = 10;
    std::string rangedBoneName = "ability_darrington_arrow";
    Vec3 startingPosition{};
};

using DarringtonAbilityState = BeginAndFireState<DarringtonActivatedAbility, &DarringtonActivatedAbility::StartAbility,
                                                 &DarringtonActivatedAbility::Shoot>;

std::unique_ptr<ActivatedAbilityHeroState> DarringtonActivatedAbility::CreateState() {
    return std::make_unique<DarringtonAbilityState>(hero());
}

REGISTER_COMPONENT(DarringtonActivatedAbility)
