/*
 * Strikes zombies one by one from a single routine, which goes round the active list until the
 * dance's time is used up. CustomUseHandler prepares one hit with the gun's effects, and the
 * routine fills in the damage for each victim. The time is counted in zombies looked at, not in
 * seconds waited. CleanupAbility stops the routine and forgets the cached duration, so that the
 * next use works it out again.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

// A dance that strikes the zombies in play one after another, round after round, with her gun's effects.
class BloodDanceActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    float GetActiveDurationTime() const override {
        // Worked out on the first request and then kept, so that the length of a use can't shift
        // while it runs.
        if (!cachedAbilityDuration) {
            cachedAbilityDuration = SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(
                                        GetBaseDurationTime(), hero().rangedWeapon.get(), AbilityId::AbilityDuration)
                                        .ToFloat_Unsafe();
        }
        return *cachedAbilityDuration;
    }

    DERIVED_FIELDS(ActivatedAbility, bloodDanceParticles, timeBetweenShots)

private:
    static constexpr int kDanceTrack = 10;
    static constexpr float kSecondsBetweenPasses = 0.6f;
    // What each zombie that is looked at takes from the dance's time, whatever the frame rate.
    static constexpr float kStepSeconds = 1.0f / 60;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<ActivatedAbilityHeroState>(hero(), false, kDanceTrack);
    }

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        RangedWeapon* gun = hero().rangedWeapon;
        DamageInformation dmgInfo =
            SkillUtils::AbilityHit(hero(), 0, hero().GetHitBonePosition(), Vec3(0), RagdollDamageHint::Ability);
        dmgInfo.sourceWeapon = gun;
        // One list of effects, taken at the start, is shared by all hits of this use.
        dmgInfo.weaponEffects = std::make_shared<List<WeaponEffect>>(gun->GetWeaponEffects());
        StartRoutine(DealDamageToAllZombies(dmgInfo));
    }

    void CleanupAbility() override {
        StopAllRoutines();
        cachedAbilityDuration.reset();
    }

    Routine DealDamageToAllZombies(DamageInformation dmgInfo) {
        const float duration = GetActiveDurationTime();
        float stepClock = 0;
        while (stepClock <= duration) {
            // The routine waits between strikes and the active list may change meanwhile, so it
            // walks a list of its own and checks each zombie again when its turn comes.
            List<SpawnRef<Zombie>> snapshot;
            for (Zombie* zombie : LevelManager::instance()->activeZombies) snapshot.push_back(zombie);
            for (const SpawnRef<Zombie>& zombie : snapshot) {
                if (stepClock > duration) break;
                // A zombie that is passed over costs a step too, but no wait. A round without
                // zombies costs nothing, so the clock stands still until some appear.
                stepClock += kStepSeconds;
                if (!SkillUtils::IsAliveInPlay(zombie.get())) continue;
                // The node's secondary value is a percentage: 150 deals one and a half times the
                // base damage.
                dmgInfo.damage = GetBaseAbilityDamage(zombie.get()) * NodeSecondaryValue(AbilityId::HeroAbility) / 100;
                PlayParticlesInstant(bloodDanceParticles, zombie->transform().position());
                zombie->Hit(dmgInfo);
                co_await Seconds(timeBetweenShots);
            }
            co_await Seconds(kSecondsBetweenPasses);
        }
    }

    Ref<GameObject> bloodDanceParticles;
    float timeBetweenShots = 0.4f;
    // For one use.
    mutable std::optional<float> cachedAbilityDuration;
};

REGISTER_COMPONENT(BloodDanceActivatedAbility)
