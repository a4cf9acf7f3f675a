/*
 * Lets one hero empty his gun at speed while the rest of the party may not attack. Normal use and
 * the instant trigger both go through StartAbility, which starts the show and rolls the talent
 * that cuts health. The routine picks a target for each round and watches the ammo count to see
 * when that round is gone. The cleanup gives back the health and the party's right to attack,
 * however the show ended.
 */
#include "abilities/curses/HealthCut.h"
#include "abilities/gunplay/Sprees.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Shows off: the others hold their fire while he empties a full magazine at the healthiest zombies in turn. His talent
// may cut the wave's health meanwhile.
class KingActivatedAbility : public MagazineAbility {
public:
    // A talent may fire it the moment it is ready, which must not cut the squad's walk short.
    void TriggerInstant() override {
        if (status == AbilityStatus::ACTIVE || BackgroundChooser::instance()->backgroundIsMoving ||
            !hero().CanUseAbility())
            return;
        ActivatedAbility::TriggerInstant();
        if (status == AbilityStatus::ACTIVE) StartAbility();
    }

    DERIVED_FIELDS(ActivatedAbility, particleEffect)

private:
    void OnStart() override {
        ActivatedAbility::OnStart();
        forceCooldownCalculationAfterInstantTrigger = sendReadyEventAfterStageTransition = true;
    }

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        StartAbility();
    }

    void CleanupAbility() override {
        healthCut.RestoreHealth();
        StopAllRoutines();
        // Needed when the routine was stopped midway, as the others would otherwise stay barred
        // from attacking.
        EndShowOff();
    }

    void StartAbility() {
        StartRoutine(ShowOff());
        healthCut.RollTalent(*this, GetNode(AbilityId::AbilityPowerModifier));
    }

    Routine ShowOff() {
        BeginShowOff();
        ZombieTurns turns;
        // At 5 rounds a target is taken and the inner loop waits until the count is no longer 5,
        // then the next turn begins. At 0 the show ends. While there are no zombies the inner loop
        // passes after a single frame, so the list is fetched again until some appear.
        while (const int rounds = roundsLeft()) {
            const auto targets = LevelManager::instance()->GetZombies_OrderByHP(LevelManager::kAllZombies, true, false);
            if (Zombie* target = turns.TakeNext(targets)) hero().currentTarget = target;
            do {
                // Done in every frame of the wait, so that the turns are rid of the dead before
                // the next target is chosen.
                turns.ForgetDead();
                co_await NextFrame();
            } while (!targets.empty() && roundsLeft() == rounds);
        }
        EndShowOff();
        hero().ChangeToDefaultState();
    }

    void BeginShowOff() {
        // The comparison gives true for him and false for the others, so one pass sets the whole
        // party.
        for (Hero* member : Party()) member->attackAllowed = member == &hero();
        EffectsManager::instance()->PlayEffect(particleEffect, &transform(), false);
        SkillUtils::BeginRapidFire(hero(), kSecondsPerShot);
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, Total(AbilityId::HeroAbility),
                            BuffDurationType::timer, GetActiveDurationTime());
        NotificationCenter::PostNotification("InvalidateCache");
    }

    void EndShowOff() const {
        SkillUtils::EndRapidFire(hero());
        for (Hero* member : Party()) {
            if (member) member->attackAllowed = true;
        }
    }

    Ref<GameObject> particleEffect;
    HealthCut healthCut;
};

REGISTER_COMPONENT(KingActivatedAbility)
