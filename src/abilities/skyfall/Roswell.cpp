/*
 * Drops one reusable satellite on the road. OnStart spawns it hidden, DoAbility shows it and sets
 * the countdown, and OnUpdate runs that down to a single Crash for the use. Crash hits every
 * active zombie, may start the health cut, and begins DamageTick, whose radiation may run on into
 * the next use. Because of that, CleanupAbility and DamageTick both call HideSpentSatellite, and
 * whichever comes last hides it.
 */
#include "abilities/curses/HealthCut.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tween/Animator.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "state/tuning/GameVars.h"
#include "ui/sound/SoundManager.h"

// A satellite crashes on the road with a critical blow to every zombie, and then radiates. A talent also cuts their
// health for a while, by more for each Army hero.
class RoswellActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void DoAbility() {
        satellite->SetActive(true);
        satellite->transform().SetPosition(satelliteOffset);
        anim->SetTrigger("SPAWN");
        BackgroundChooser::TempAttach(satellite);
        crashTimer = timeUntilCrash;
    }

    DERIVED_FIELDS(ActivatedAbility, satelliteTemplate, timeUntilCrash, explosionParticles, dustParticles,
                   radiationParticles, satelliteOffset)

private:
    void OnStart() override {
        ActivatedAbility::OnStart();
        satellite = Spawn(*satelliteTemplate, satelliteOffset);
        anim = satellite->GetComponentInChildren<Animator>();
        satellite->SetActive(false);
    }

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        // Without crashed, the timer would stay below 0 and every further frame of the use would
        // crash again.
        if (status != AbilityStatus::ACTIVE || crashed) return;
        crashTimer -= Time::delta();
        if (crashTimer < 0) Crash();
    }

    void OnDestroy() override {
        // The health cut has a duration of its own and may still hold when the ability goes, so
        // the health is given back first.
        healthCut.RestoreHealth();
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        // Makes the next use ready to crash. No routine is stopped here, so the radiation goes on.
        crashed = false;
        HideSpentSatellite();
    }

    // It stays while the use lasts, and for as long as it radiates.
    void HideSpentSatellite() {
        // The timer test keeps the satellite in view when the radiation of an earlier use ends
        // during a new one; the count does the same when a use ends before its radiation.
        if (satellite && activeDurationTimer <= 0 && radiations == 0) satellite->SetActive(false);
    }

    void Crash() {
        crashed = true;
        DealDamageToAllZombies(GetBaseAbilityDamage(nullptr) * CritMultiplier());
        PlayParticlesInstant(explosionParticles, satelliteOffset);
        PlayParticlesInstant(dustParticles, satelliteOffset);
        SoundManager::instance()->PlaySound("ability_blast");

        // The cut has to pass the same roll twice.
        const float chance = NodeChance(AbilityId::AbilityPowerModifier2);
        // A chance of 50 percent thus comes to 25.
        if (SkillUtils::Roll(chance) && SkillUtils::Roll(chance)) DebuffAllZombies();
        // The tick's damage is fixed at the crash and leaves out the critical multiplier. With a
        // secondary value of 20 and a base of 500, each tick deals 100.
        StartRoutine(DamageTick(GetBaseAbilityDamage(nullptr) * (NodeSecondaryValue(AbilityId::HeroAbility) / 100),
                                GetActiveDurationTime()));
    }

    // Raised only by what holds for no hero in particular.
    GVNumber CritMultiplier() const {
        return std::max(GVNumber(GameVars::minCriticalValue),
                        SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(hero().rangedWeapon->critValue, nullptr,
                                                                            AbilityId::WeaponCritDamage));
    }

    void DealDamageToAllZombies(GVNumber damage) const {
        // Goes through a copy, so that the loop holds if a hit changes activeZombies.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies))
            zombie->Hit(SkillUtils::AbilityHit(hero(), damage, Vec3(0), Vec3(0), RagdollDamageHint::None));
    }

    // One hit for each second that `timer` starts.
    Routine DamageTick(GVNumber damage, float timer) {
        const Ref<ParticleSystem> radiation = PlayParticlesInstant(radiationParticles, satelliteOffset);
        ++radiations;
        // The first hit falls at once: a timer of 2.5 goes 2.5, 1.5, 0.5 and gives three hits.
        for (; timer > 0; --timer) {
            DealDamageToAllZombies(damage);
            co_await Seconds(1);
        }
        radiation->Stop();
        // The count has to drop first, or HideSpentSatellite would still see this radiation.
        --radiations;
        HideSpentSatellite();
    }

    void DebuffAllZombies() {
        // With 5 percent and three Army heroes the share is 0.15; with none it is 0.
        const auto soldiers = static_cast<float>(HeroesManager::instance()->GetHeroesCountForTag("Army"));
        healthCut.Start(*this, NodeValue(AbilityId::AbilityPowerModifier2) / 100 * soldiers,
                        NodeDuration(AbilityId::AbilityPowerModifier2), 0);
    }

    Ref<GameObject> satelliteTemplate;
    float timeUntilCrash = 1;
    Ref<GameObject> explosionParticles;
    Ref<GameObject> dustParticles;
    Ref<GameObject> radiationParticles;
    // Where it comes down.
    Vec3 satelliteOffset{};

    Ref<GameObject> satellite;
    Ref<Animator> anim;
    bool crashed = false;
    float crashTimer = 0;
    // That of one use may last into the next.
    int radiations = 0;
    HealthCut healthCut;
};

using RoswellAbilityState = BeginForwardingState<RoswellActivatedAbility, &RoswellActivatedAbility::DoAbility>;

std::unique_ptr<ActivatedAbilityHeroState> RoswellActivatedAbility::CreateState() {
    return std::make_unique<RoswellAbilityState>(hero());
}

REGISTER_COMPONENT(RoswellActivatedAbility)
