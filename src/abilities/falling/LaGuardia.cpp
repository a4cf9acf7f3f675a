#include "abilities/falling/FallingItems.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Lends the squad a weapon effect, and drops suitcases from left to right along the heroes' rows while it is active.
class LaGuardiaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kSeconds; }

    void StartAbility() {
        SkillUtils::AddWeaponEffects({.hero = &hero(),
                                      .buffDurationType = BuffDurationType::while_ability_active,
                                      .duration = GetActiveDurationTime(),
                                      .skillTreeNode = GetNode(AbilityId::AbilityPowerModifier)});
        StartRoutine(StartLuggageDroping());
    }

    DERIVED_FIELDS(ActivatedAbility, animatorSpeed, explosionScale, delayBeforeImpactParticles,
                   delayBeforeExplosionParticles, luggageTemplate, impactParticles, explosionParticles,
                   luggageDamageRadius, luggageDropStartPosition, luggageMovementSpeed, timeIntervalBetweenDrops,
                   luggagesSprites)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine StartLuggageDroping() {
        co_await Seconds(kLeadSeconds);
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        // By the clock, so that long frames do not thin the row.
        int dropped = 0;
        for (float elapsed = 0; activeDurationTimer > 0; elapsed += Time::delta()) {
            for (; static_cast<float>(dropped) * timeIntervalBetweenDrops <= elapsed; ++dropped) {
                const float x = luggageDropStartPosition + luggageMovementSpeed * static_cast<float>(dropped);
                StartRoutine(DropItem(luggagesSprites[dropped % luggagesSprites.count()],
                                      {x, 0, FallingItems::NearRowOf(Random::Pick(Party()))}, damage));
            }
            co_await NextFrame();
        }
    }

    Routine DropItem(const Sprite* look, Vec3 targetPosition, GVNumber damage) {
        const Ref<GameObject> luggage = objectsToRelease.Take(luggageTemplate);
        luggage->GetComponentInChildren<SpriteRenderer>()->sprite = look;
        FallingItems::Show(*this, *luggage, "laguardia_ability_luggage", targetPosition,
                           delayBeforeImpactParticles + delayBeforeExplosionParticles, animatorSpeed);
        co_await Seconds(delayBeforeImpactParticles);
        PlayParticlesInstant(impactParticles, targetPosition);

        co_await Seconds(delayBeforeExplosionParticles);
        PlayParticlesInstant(explosionParticles, targetPosition, explosionScale);
        SoundManager::instance()->PlaySound("ability_suitcase");
        const List<Ref<Zombie>> hitZombies = FallingItems::Crush(hero(), damage, targetPosition, luggageDamageRadius);
        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier))) co_return;
        for (Zombie* zombie : hitZombies)
            zombie->ApplyDebuffStates(ZombieDebuff::Stunned, activeDurationTimer, &hero(), 0);
    }

    static constexpr float kSeconds = 5;
    static constexpr float kLeadSeconds = 0.1f;

    float animatorSpeed = 0.1f;
    float explosionScale = 7.5f;
    float delayBeforeImpactParticles = 0.47f;
    float delayBeforeExplosionParticles = 0.05f;
    Ref<GameObject> luggageTemplate;
    Ref<GameObject> impactParticles;
    Ref<GameObject> explosionParticles;
    float luggageDamageRadius = 15;
    // The x of the first suitcase, and the step to each next one.
    float luggageDropStartPosition = -30;
    float luggageMovementSpeed = 5;
    float timeIntervalBetweenDrops = 0.2f;
    List<const Sprite*> luggagesSprites;
};

using LaGuardiaAbilityState = BeginForwardingState<LaGuardiaActivatedAbility, &LaGuardiaActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> LaGuardiaActivatedAbility::CreateState() {
    return std::make_unique<LaGuardiaAbilityState>(hero());
}

REGISTER_COMPONENT(LaGuardiaActivatedAbility)
