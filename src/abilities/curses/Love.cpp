/*
 * CustomUseHandler rolls the two touch talents and starts the halving, the cleanup gives the
 * health back, and Finish may throw a souvenir. The Move routine then carries the souvenir through
 * flight, lure and burst, without looking at whether the ability is still active. The burst is
 * kept in a public field so that the state can stop it.
 */
#include "abilities/curses/HealthCut.h"
#include "abilities/decoys/Decoy.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "heroes/stats/AbilityId.h"

// Halves the health of every zombie until the use ends. Her talents may weaken and stun each as it is touched, and
// afterwards throw a souvenir that draws them all.
class LoveActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void Finish() override {
        ActivatedAbility::Finish();
        if (SkillUtils::Roll(Total(AbilityId::AbilityPowerModifier2))) ThrowSouvenir();
    }

    DERIVED_FIELDS(ActivatedAbility, souvenirTemplate, souvenirAnimationCurve, souvenirExplosionParticles,
                   souvenirTauntDuration)

    // The last souvenir's burst.
    SpawnRef<ParticleSystem> particles;

private:
    static constexpr float kWeaknessPercent = 50;
    static constexpr float kStunSeconds = 3;
    static constexpr float kFlightSeconds = 0.7f;
    static constexpr float kHoverHeight = 5;

    void OnDestroy() override {
        // The souvenir may still be flying or luring when the component goes.
        souvenir.Discard();
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // The halving has no time limit that gives anything back, so without this call the survivors
    // would keep their reduced health.
    void CleanupAbility() override { healthCut.RestoreHealth(); }

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        // Both talents are rolled once per use, so every zombie touched in it is treated alike.
        const bool canIncapacitate = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier));
        const bool canStun = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier3));
        // The rolls are captured by value because the routine calls this long after the method has
        // returned, when its locals are gone.
        healthCut.StartHalving(*this, [=, this](Zombie& zombie) {
            // With both talents the texts take rows 0 and 1, and with just one of them row 0.
            int row = 0;
            if (canIncapacitate)
                zombie.ApplyDebuffStates(ZombieDebuff::Incapacitated, kWeaknessPercent, &hero(), row++);
            // The halving walks all active zombies, also those not in play yet. Such a zombie can
            // be weakened but gets no stun, and as it is touched once, not later in the use
            // either.
            if (canStun && SkillUtils::IsAliveInPlay(&zombie))
                zombie.ApplyDebuffStates(ZombieDebuff::Stunned, kStunSeconds, &hero(), row);
        });
    }

    void ThrowSouvenir() {
        const LevelManager& level = *LevelManager::instance();
        // With minPositionForTarget at 20 and a spawn height of 4, the souvenir ends at x 10 and y
        // 2 + 5 = 7.
        const Vec3 landing{level.minPositionForTarget / 2, level.spawnPoint.y / 2 + kHoverHeight, 0};
        // Has to come before the start, since Move takes the transform of the object that is in
        // place.
        souvenir.Replace(*this, *souvenirTemplate);
        souvenir.Start(*this, Move({hero().GetHitBonePosition(), landing, souvenirAnimationCurve, 1}));
    }

    Routine Move(Arc arc) {
        co_await FlyOnArc(&souvenir.object()->transform(), arc, kFlightSeconds, [](Vec3) {});
        co_await souvenir.Lure(souvenirTauntDuration);
        // The souvenir may be gone by the end of the lure, and then there is no place for a burst.
        if (!souvenir.object()) co_return;
        // Comes before the removal, as the burst needs the souvenir's position.
        particles = PlayParticlesInstant(souvenirExplosionParticles, souvenir.object()->transform().position()).get();
        souvenir.Remove();
    }

    Ref<GameObject> souvenirTemplate;
    // In world units.
    Curve souvenirAnimationCurve;
    Ref<GameObject> souvenirExplosionParticles;
    float souvenirTauntDuration = 4;
    HealthCut healthCut;
    Decoy souvenir;
};

class LoveAbilityState : public AbilityState<LoveActivatedAbility> {
public:
    explicit LoveAbilityState(Hero& hero) : AbilityState(hero, false, kTrack) {}

    void StopAllParticles(bool clear) override {
        ParticleSystem* burst = ability().particles;
        // Before the first souvenir has burst there is nothing to stop.
        if (!burst) return;
        burst->Stop();
        if (clear) burst->Clear();
    }

private:
    static constexpr int kTrack = 10;
};

std::unique_ptr<ActivatedAbilityHeroState> LoveActivatedAbility::CreateState() {
    return std::make_unique<LoveAbilityState>(hero());
}

REGISTER_COMPONENT(LoveActivatedAbility)
