/*
 * Queues a run of strokes when the state begins and turns each fire event into one homing
 * projectile. The state counts strokes as it queues them and fire events as they come; the match
 * of the two marks the last, which is the racket if that is learnt, and ends the state.
 * ThrowGrenade settles target and damage at the throw, and its Move routine carries the projectile
 * and deals the hit on arrival, independently of later throws.
 */
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

// Serves a volley of balls that follow the strongest zombie. Her second enhancement adds more, and then the racket.
class NewportActivatedAbility : public ActivatedAbility {
public:
    // One second per projectile: 5 balls, 2 added ones and the racket make 8.
    float GetBaseDurationTime() const override { return static_cast<float>(CountBalls() + (ThrowsRacket() ? 1 : 0)); }

    // The cast drops a fraction, so a node value of 2.9 adds 2 balls.
    int CountBalls() const { return kBalls + static_cast<int>(NodeValue(AbilityId::AbilityPowerModifier2)); }

    bool ThrowsRacket() const { return SkillUtils::IsLearnt(*this, AbilityId::AbilityPowerModifier2); }

    void TryToReloadRifles() const {
        // One roll for the whole party: either each member with a matching weapon reloads or none
        // does.
        if (!SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) return;
        for (const Hero* member : Party()) {
            if (member->rangedWeapon->tags.Contains("Rifles")) member->rangedWeapon->InstantReload();
        }
    }

    void ThrowGrenade(bool racket) {
        Zombie* target = LevelManager::instance()->AcquireStrongestTarget(&hero());
        // The stroke still counts in the state, so without a target the volley runs on to its end.
        if (!target) return;
        const Ref<GameObject> projectile = Spawn(racket ? *racketTemplate : *ballTemplate, transform().position());
        if (!isInstantAbility) AbilityManager::instance()->Show(projectile);

        GVNumber damage = racket ? GetBaseAbilityDamage(hero().currentTarget.get()) *
                                       (NodeSecondaryValue(AbilityId::AbilityPowerModifier2) / 100)
                                 : SkillUtils::BlastDamage(*this);
        const GVNumber aceChance = SkillsManager::GetSkillTreeAndBuffsValue(&hero(), AbilityId::AbilityPowerModifier4);
        // Settled at the throw: 200 damage becomes 300, and nothing that changes during the flight
        // alters it.
        if (SkillUtils::Roll(aceChance.ToFloat_Unsafe())) damage = damage * kAceFactor;
        StartRoutine(Move(&projectile->transform(), target, damage));
    }

    DERIVED_FIELDS(ActivatedAbility, ballTemplate, racketTemplate, explosionParticles, grenadeAnimTime)

private:
    static constexpr int kBalls = 5;
    static constexpr float kAceFactor = 1.5f;
    static constexpr float kVulnerablePercent = 50;
    static constexpr Vec3 kAimHeight{0, 2.5f, 0};

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // If its target dies, it flies on to where that was and hurts nobody.
    Routine Move(Ref<Transform> projectile, SpawnRef<Zombie> target, GVNumber damage) {
        const DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, Ground::Flat(projectile->position()),
                                                             {0, 1, 0}, RagdollDamageHint::Explosion);
        // Asked again after each wait, since the zombie may die or vanish between frames.
        const auto targetLives = [&target] { return target && !target->IsDead(); };
        const Vec3 start = hero().skeleton->GetBone("ability_newport_ball").worldPosition();
        Vec3 aim = target->transform().position();
        for (float timer = 0; timer <= grenadeAnimTime; timer += Time::delta()) {
            if (targetLives()) aim = target->transform().position();
            // The flight lasts grenadeAnimTime at any distance. At 0.25 s of 1 s the ball is a
            // quarter of the way from start to the present aim, so its path bends after a zombie
            // that moves.
            projectile->SetPosition(glm::mix(start, aim + kAimHeight, timer / grenadeAnimTime));
            co_await NextFrame();
        }
        if (targetLives()) target->Hit(hit);
        // A second check, as the hit just dealt may have killed the target.
        if (targetLives()) ChanceToVulnerable(*target);
        // Comes ahead of Destroy, because the position is read from the projectile.
        PlayParticlesInstant(explosionParticles, projectile->position());
        Destroy(&projectile->gameObject());
    }

    void ChanceToVulnerable(Zombie& zombie) const {
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier3)))
            zombie.ApplyDebuffStates(ZombieDebuff::Vulnerable, kVulnerablePercent, &hero(), 0);
    }

    Ref<GameObject> ballTemplate;
    Ref<GameObject> racketTemplate;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
};

// Her single ability animation is only the wind-up: the strokes are queued behind it.
class NewportAbilityState : public AbilityState<NewportActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        // Zeroed before the queueing, as QueueThrow counts nrOfGrenades up.
        nrOfGrenades = crtGrenade = 0;
        for (int ball = 0; ball < ability().CountBalls(); ++ball)
            QueueThrow(skeleton().FindAnimation("ability_Newport"));
        // Queued last, because ProcessEvent takes the final stroke for the racket.
        if (ability().ThrowsRacket()) QueueThrow(skeleton().FindAnimation("ability_Newport2"));
        ability().TryToReloadRifles();
        AimForThrow(*_hero);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name != _heroEvents->fire) return;
        // Relies on one fire event per queued stroke: with 8 queued, the eighth event is the last.
        // An extra event would bring the racket and the end of the state too early.
        const bool isLast = ++crtGrenade == nrOfGrenades;
        ability().ThrowGrenade(isLast && ability().ThrowsRacket());
        if (isLast) _hero->ChangeToDefaultState();
    }

private:
    void QueueThrow(const Animation* animation) {
        skeleton().state().AddAnimation(trackIndex, animation, false);
        ++nrOfGrenades;
    }

    int crtGrenade = 0;
    int nrOfGrenades = 0;
};

std::unique_ptr<ActivatedAbilityHeroState> NewportActivatedAbility::CreateState() {
    return std::make_unique<NewportAbilityState>(hero());
}

REGISTER_COMPONENT(NewportActivatedAbility)
