/*
 * Throws one piercing knife for each fire event of the ability animation, from a point fixed when
 * the state begins. Begin runs StartAbility, which stores that point and lends the weapon effect;
 * ProcessEvent then calls Shoot. Shoot takes the flight that PiercingShot describes, adds the
 * bleeding to it and starts it as a routine.
 */
#include "abilities/missiles/PiercingShot.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Throws knives at zombies picked at random. Each knife hits all whom it passes once and leaves them bleeding, and the
// squad's weapons gain the effect of her talent.
class HendersonActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // Shared by the knives of this use: they leave from one point, wherever the hand is at the
        // fire event.
        startingPosition = hero().skeleton->GetBone(knifeBoneName).worldPosition();
        SkillUtils::LendWeaponEffect(*this, AbilityId::AbilityPowerModifier);
    }

    void Shoot() {
        const PiercingShot knife{.missileTemplate = knifeTemplate,
                                 .bloodParticles = bloodParticles,
                                 .start = startingPosition,
                                 .speed = knifeSpeed,
                                 .aimHeight = knifeYOffset,
                                 .reachOnX = xPositionOffset,
                                 .reachOnZ = zPositionOffset};
        // Launch returns a record that can still be changed, so the debuff has to be added before
        // MoveObject receives it. Its target type matches that of the damage, so those who are
        // struck are those who bleed; no chance is set here.
        ObjectTransporterParamter flight = knife.Launch(*this);
        flight.applyDebuff = true;
        flight.debuffParamter = {.debuffToApply = ZombieDebuff::Bleeding,
                                 .targetType = AbilityTargetType::Continuous_X_Z_Axes_Verification,
                                 .sourceHero = &hero(),
                                 .debuffDuration = GetActiveDurationTime()};
        StartRoutine(SkillUtils::MoveObject(flight));
    }

    DERIVED_FIELDS(ActivatedAbility, knifeTemplate, bloodParticles, knifeSpeed, knifeYOffset, knifeBoneName,
                   xPositionOffset, zPositionOffset)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // Knives still in flight stop here, and deal no more damage or bleeding.
    void CleanupAbility() override { StopAllRoutines(); }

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
        // Tested for each event, so an animation with four fire events throws four knives, each at
        // a zombie drawn independently.
        if (event.name == _heroEvents->fire) ability().Shoot();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> HendersonActivatedAbility::CreateState() {
    return std::make_unique<HendersonAbilityState>(hero());
}

REGISTER_COMPONENT(HendersonActivatedAbility)
