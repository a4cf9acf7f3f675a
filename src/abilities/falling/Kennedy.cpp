#include "abilities/falling/FallingItems.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Drops an airliner's door, and by chance a second. Each strikes as it lands and again as it bursts, which confuses
// every zombie. The doors outlast the use.
class KennedyActivatedAbility : public ActivatedAbility {
public:
    void StartAbility() { StartRoutine(StartDoorDroping()); }

    DERIVED_FIELDS(ActivatedAbility, planeDoorTemplate, impactParticles, explosionParticles, planeDoorRadius,
                   delayBeforeImpactParticles, delayBeforeExplosionParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine StartDoorDroping() {
        const bool extra = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier2));
        float percent = NodeValue(AbilityId::HeroAbility);
        if (LevelManager::instance()->GetWaveType() == WaveType::Boss)
            percent += NodeValue(AbilityId::AbilityPowerModifier);
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (percent / 100);

        StartRoutine(DropItem(FallingItems::Aim(), damage));
        if (!extra) co_return;
        co_await Seconds(kSecondsAfterFirstDoor + FallingItems::Pause());
        // Kept for the next wave.
        co_await Until(FallingItems::CanFall);
        StartRoutine(DropItem(FallingItems::Aim(), damage));
    }

    Routine DropItem(Vec3 targetPosition, GVNumber damage) {
        FallingItems::Show(*this, *pooledObjects.Take(planeDoorTemplate), "kennedy_ability", targetPosition,
                           delayBeforeImpactParticles + delayBeforeExplosionParticles);
        co_await Seconds(delayBeforeImpactParticles);
        PlayParticlesInstant(impactParticles, targetPosition);
        SoundManager::instance()->PlaySound("ability_door_clang");
        FallingItems::Crush(hero(), damage, targetPosition, planeDoorRadius);

        co_await Seconds(delayBeforeExplosionParticles);
        PlayParticlesInstant(explosionParticles, targetPosition);
        SoundManager::instance()->PlaySound("ability_slide_burst");
        FallingItems::Crush(hero(), damage, targetPosition, planeDoorRadius);
        SkillUtils::DebuffWave(hero(), ZombieDebuff::Confused, NodeSecondaryValue(AbilityId::HeroAbility));
    }

    static constexpr float kSecondsAfterFirstDoor = 1;

    Ref<GameObject> planeDoorTemplate;
    Ref<GameObject> impactParticles;
    Ref<GameObject> explosionParticles;
    float planeDoorRadius = 35;
    float delayBeforeImpactParticles = 0.65f;
    float delayBeforeExplosionParticles = 2;
};

using KennedyAbilityState = BeginForwardingState<KennedyActivatedAbility, &KennedyActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> KennedyActivatedAbility::CreateState() {
    return std::make_unique<KennedyAbilityState>(hero());
}

REGISTER_COMPONENT(KennedyActivatedAbility)
