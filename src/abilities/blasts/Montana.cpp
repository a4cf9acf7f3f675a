/*
 * Runs two things side by side after a common delay: the update hits the whole wave once a second,
 * and a routine sends up bursts of fireworks for show. StartAbility sets the damage and the timer
 * for both the delay and the hits, then starts the routine, which first rolls for the confusion.
 * Both stop by themselves once the ability is no longer active.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"
#include "ui/sound/SoundManager.h"

// Fills the sky with fireworks, while the whole wave takes her gun's damage once a second. It may confuse them at the
// start.
class MontanaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        // The delay is added on top, so that it takes nothing from the fireworks: 8 seconds with a
        // delay of 1.5 last 9.5.
        return GetNode(AbilityId::HeroAbility) ? NodeSecondaryValue(AbilityId::HeroAbility) + abilityDelay : 0;
    }

    void StartAbility() {
        // Fixed here for the whole use; later changes to his gun's damage don't reach the hits.
        damagePerSecond = GetBaseAbilityDamage(nullptr);
        // Starts below zero to sit out the delay. With a delay of 2 the timer passes 1 after 3
        // seconds, one second into the fireworks.
        timer = -abilityDelay;
        StartRoutine(StartFireworks(abilityDelay));
    }

    DERIVED_FIELDS(ActivatedAbility, fireworksParticles, abilityDelay, fireworksMinMax)

private:
    static constexpr int kFireworksInBurst = 3;
    static constexpr Vec2 kDepth{-5, 20};
    static constexpr Vec2 kPauseSeconds{0.1f, 0.3f};

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE) return;
        timer += Time::delta();
        if (timer <= 1) return;
        // Takes off one second instead of starting from zero, so that the surplus counts toward
        // the next hit: 1.02 leaves 0.02.
        timer -= 1;
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), damagePerSecond, transform().position(), {1, 0, 0}, RagdollDamageHint::None);
        // Goes through a copy, as a hit may remove a zombie from the active list.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) zombie->Hit(hit);
        SoundManager::instance()->PlaySound("ability_firework");
    }

    // Without the delay.
    float GetRealBaseDurationTime() const {
        return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(NodeSecondaryValue(AbilityId::HeroAbility), &hero(),
                                                                   AbilityId::AbilityDuration)
            .ToFloat_Unsafe();
    }

    Routine StartFireworks(float delay) {
        // One roll for the whole wave, made before the delay. Zombies that turn up later are not
        // confused.
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) {
            for (Zombie* zombie : LevelManager::instance()->activeZombies)
                zombie->ApplyDebuffStates(ZombieDebuff::Confused, GetRealBaseDurationTime(), &hero(), 0);
        }
        co_await Seconds(delay);
        while (true) {
            for (int i = 0; i < kFireworksInBurst; ++i) PlayFirework();
            // Looked at after each burst, so if the use ends during a pause, one last burst goes
            // up before the routine finishes.
            if (status != AbilityStatus::ACTIVE) co_return;
            co_await Seconds(Random::Range(kPauseSeconds.x, kPauseSeconds.y));
        }
    }

    void PlayFirework() {
        const Ref<GameObject> firework = pooledObjects.Take(fireworksParticles);
        firework->transform().SetPosition({Random::Range(fireworksMinMax.x, fireworksMinMax.y),
                                           Random::Range(fireworksMinMax.z, fireworksMinMax.w),
                                           Random::Range(kDepth.x, kDepth.y)});
        PlayPooledParticles(*firework);
    }

    Ref<GameObject> fireworksParticles;
    float abilityDelay = 0;
    // The least and greatest x of a firework, then the least and greatest height.
    Vec4 fireworksMinMax{};
    // Seconds toward the next hit.
    float timer = 0;
    GVNumber damagePerSecond;
};

using MontanaAbilityState = BeginForwardingState<MontanaActivatedAbility, &MontanaActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> MontanaActivatedAbility::CreateState() {
    return std::make_unique<MontanaAbilityState>(hero());
}

REGISTER_COMPONENT(MontanaActivatedAbility)
