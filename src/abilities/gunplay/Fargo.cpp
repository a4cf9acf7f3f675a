/*
 * Turns the rounds left in the gun into a quick run of aimed shots. Normal use and the instant
 * trigger both end in the same coroutine, which speeds up the gun, picks a target, waits for the
 * ammo count to change and then raises damage and critical chance for the next shot. The
 * practising flag is shared with the cleanup, which uses it to tell a run that was cut short from
 * one that reached its own ending.
 */
#include "abilities/gunplay/Sprees.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"

// Target practice: she goes through the zombies from the weakest up, a quick shot for each and each better than the
// last, until the magazine is empty.
class FargoActivatedAbility : public MagazineAbility {
public:
    void TriggerInstant() override {
        // A second trigger during a run would start another routine counting the same magazine.
        if (status == AbilityStatus::ACTIVE) return;
        ActivatedAbility::TriggerInstant();
        if (status == AbilityStatus::ACTIVE) StartRoutine(TargetPractice());
    }

    DERIVED_FIELDS(ActivatedAbility, particleEffect)

private:
    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        StartRoutine(TargetPractice());
    }

    void CleanupAbility() override {
        StopAllRoutines();
        // Does the ending for a routine that was stopped midway. After a normal end the flag is
        // already false, and a second pass would empty a magazine reloaded since.
        if (practising) EndTargetPractice();
    }

    Routine TargetPractice() {
        BeginTargetPractice();
        List<SpawnRef<Zombie>> shotAt;
        // With 3 rounds, a target is taken at 3, 2 and 1, and a bonus is added on reaching 2 and
        // 1. At 0 no shot is left to improve, and the loop stops before aiming again.
        for (int rounds = roundsLeft(); rounds > 0 && AimAtNext(shotAt);) {
            while (roundsLeft() == rounds) co_await NextFrame();
            rounds = roundsLeft();
            if (rounds > 0) RewardShot();
        }
        EndTargetPractice();
        hero().ChangeToDefaultState();
    }

    void BeginTargetPractice() {
        practising = true;
        EffectsManager::instance()->PlayEffect(particleEffect, &transform(), false);
        SkillUtils::BeginRapidFire(hero(), kSecondsPerShot);
        // The node holds the damage as a percentage of the normal, so 150 becomes a bonus of 50.
        AddBonus(AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility) - 100);
    }

    // The empty magazine makes her reload next.
    void EndTargetPractice() {
        practising = false;
        if (hero().rangedWeapon) hero().rangedWeapon->ammoCurrent = 0;
        SkillUtils::EndRapidFire(hero());
    }

    // False when no zombie is left. Once all have been shot at, the target stays.
    bool AimAtNext(List<SpawnRef<Zombie>>& shotAt) const {
        const auto targets = LevelManager::instance()->GetZombies_OrderByHP(LevelManager::kAllZombies, false, false);
        // The list is fetched anew for each round, so the first zombie not yet in shotAt is the
        // weakest of those still waiting.
        for (Zombie* zombie : targets) {
            if (std::ranges::any_of(shotAt, [zombie](const Zombie* listed) { return listed == zombie; })) continue;
            hero().currentTarget = zombie;
            shotAt.push_back(zombie);
            break;
        }
        return !targets.empty();
    }

    void RewardShot() const {
        AddBonus(AbilityId::WeaponDamage, NodeValue(AbilityId::AbilityPowerModifier));
        AddBonus(AbilityId::WeaponCritChance, NodeValue(AbilityId::AbilityPowerModifier2));
    }

    void AddBonus(AbilityId mechanic, float percent) const {
        if (percent == 0) return;
        SkillUtils::AddBuff(hero(), hero(), mechanic, percent, BuffDurationType::while_ability_active, 0);
        NotificationCenter::PostNotification("InvalidateCache");
    }

    Ref<GameObject> particleEffect;
    bool practising = false;
};

REGISTER_COMPONENT(FargoActivatedAbility)
