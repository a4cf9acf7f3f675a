/*
 * Two endless routines run side by side during a use: one taunts the zombies each frame, the other
 * keeps a list of those within reach. The state looks at that list on each update and starts the
 * punch animation when it isn't empty, and the animation's FIRE event hits and throws back those
 * on the list at that moment. When the punch is over the looping animation returns, and the next
 * punch can start. StartAbility has to run before the first punch, since it fills in the damage
 * record that the punches share.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"

// Draws every zombie in play, and punches away those that come within reach.
class ConeyActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target);
    }

    void StartAbility() {
        // The talent's value is a percentage of the melee damage, so 150 gives one and a half
        // times the base. It is worked out once, and the punches of one use carry the same record.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        damageInformation = SkillUtils::AbilityHit(hero(), damage, {}, {0, 1, 0}, RagdollDamageHint::Cut_Head);
        damageInformation.sourceWeapon = hero().meleeWeapon;
        // One roll decides for the whole use: DrawZombies either incapacitates the zombies it
        // meets or leaves them all without the effect.
        incapacitateZombies = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
        StartRoutine(DrawZombies());
        StartRoutine(DetectZombies());
    }

    bool HasZombiesInReach() const { return !validZombiesForKnockback.empty(); }

    void KnockBackZombies() {
        // Walks over a copy, so the loop holds even if a hit leads to a change in the list. The
        // list may be one detection interval old, which is why zombies that have gone or died
        // since are skipped.
        for (Zombie* zombie : List(validZombiesForKnockback)) {
            if (!zombie || zombie->IsDead()) continue;
            const Vec3 away = Ground::Direction(hero().transform().position(), zombie->transform().position());
            zombie->Hit(damageInformation);
            zombie->Knockback(away, &hero(), 0, knockbackDistance);
        }
    }

    DERIVED_FIELDS(ActivatedAbility, punchAnimation, knockbackDistance, knockbackTriggerRadius)

    std::string punchAnimation;

private:
    static constexpr float kDetectionSeconds = 0.05f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        // Neither routine ends by itself, so this is what stops the drawing and the detection. The
        // emptied list keeps HasZombiesInReach from reporting leftovers of this use.
        StopAllRoutines();
        validZombiesForKnockback.clear();
    }

    Routine DrawZombies() {
        while (true) {
            // Asks for the zombies in play again on each frame, so those that arrive during the
            // use are drawn too.
            for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
                if (!tauntedZombies.Contains(*zombie)) zombie->Taunt(&hero());
                tauntedZombies.Taunt(*zombie, hero());
                // The test for the effect keeps it from being applied afresh on each frame. A
                // zombie that loses it while the routine runs gets it again, for the full active
                // duration.
                if (incapacitateZombies && !zombie->HasEffect(ZombieDebuff::Incapacitated))
                    zombie->ApplyDebuffStates(ZombieDebuff::Incapacitated, GetActiveDurationTime(), &hero(), 0);
            }
            co_await NextFrame();
        }
    }

    Routine DetectZombies() {
        while (true) {
            validZombiesForKnockback.clear();
            for (Zombie* zombie : LevelManager::instance()->activeZombies) {
                const float distance = Ground::Distance(hero().transform().position(), zombie->transform().position());
                // The comparison is strict: with a radius of 12, a zombie at 11.9 is in reach and
                // one at exactly 12 is not.
                if (!zombie->IsDead() && distance < knockbackTriggerRadius) validZombiesForKnockback.push_back(zombie);
            }
            co_await Seconds(kDetectionSeconds);
        }
    }

    float knockbackDistance = 45;
    float knockbackTriggerRadius = 12;
    List<SpawnRef<Zombie>> validZombiesForKnockback;
    DamageInformation damageInformation;
    bool incapacitateZombies = false;
};

// Loops the first ability animation between punches.
class ConeyAbilityState : public AbilityState<ConeyActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        punchAnimationIsRunning = false;
        ability().StartAbility();
    }

    void Update(float dt) override {
        if (ability().HasZombiesInReach()) SwitchAnimation();
        AbilityState::Update(dt);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "FIRE") ability().KnockBackZombies();
    }

private:
    void OnAnimationComplete(TrackRef) override { PlayIdleAnimation(); }

    void SwitchAnimation() {
        // The exchange raises the flag and returns its old value, so updates during a punch don't
        // start it over. PlayIdleAnimation lowers the flag again.
        if (std::exchange(punchAnimationIsRunning, true)) return;
        PlayAbilityAnim(skeleton().FindAnimation(ability().punchAnimation), false);
    }

    void PlayIdleAnimation() {
        PlayAbilityAnim(abilityAnimations.front(), true);
        punchAnimationIsRunning = false;
    }

    bool punchAnimationIsRunning = false;
};

std::unique_ptr<ActivatedAbilityHeroState> ConeyActivatedAbility::CreateState() {
    return std::make_unique<ConeyAbilityState>(hero());
}

REGISTER_COMPONENT(ConeyActivatedAbility)
