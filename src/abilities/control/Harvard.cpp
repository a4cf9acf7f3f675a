/*
 * StartAbility does two things when the state begins: it starts a routine that stuns the zombies
 * after a short delay, and gives each party member a timed damage buff at once. The animation's
 * FIRE event adds only the particles, so neither effect waits for it.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Calls the field to order: every zombie is stunned, and the squad hits harder, civil servants most of all.
class HarvardActivatedAbility : public ActivatedAbility {
public:
    // The node's chance serves as the duration here, as its value and secondary value are the
    // damage percentages.
    float GetBaseDurationTime() const override { return NodeChance(AbilityId::HeroAbility); }

    void StartAbility() {
        StartRoutine(StunAllEnemies());
        IncreaseTeamDamage();
    }

    void PlayImpactEffect() {
        PlayParticlesInstant(impactParticles, transform().position() + Vec3(impactParticlesOffsetOnX, 0, 0));
    }

    DERIVED_FIELDS(ActivatedAbility, impactParticles, impactParticlesOffsetOnX)

private:
    static constexpr float kStunDelay = 0.2f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // A cleanup within the first 0.2 seconds means that nobody is stunned. The damage buffs are
    // not taken back here, since they run on timers of their own.
    void CleanupAbility() override { StopAllRoutines(); }

    Routine StunAllEnemies() {
        co_await Seconds(kStunDelay);
        // Listed after the delay, so zombies that came into play during it are stunned too. The
        // stun gets the time that is left on the use's timer.
        for (Zombie* zombie : SkillUtils::ZombiesInPlay())
            zombie->ApplyDebuffStates(ZombieDebuff::Stunned, activeDurationTimer, &hero(), 0);
    }

    void IncreaseTeamDamage() {
        for (Hero* member : Party()) {
            // Starts afresh for each member, so the extra does not carry over. With 20 and 15, a
            // civil servant gets 35 and the others 20.
            float percent = NodeValue(AbilityId::HeroAbility);
            if (member->data->Tags().Contains("Civil Servant")) percent += NodeSecondaryValue(AbilityId::HeroAbility);
            SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponDamage, percent, BuffDurationType::timer,
                                GetActiveDurationTime());
        }
        // Comes after the loop, so that whoever reads the values again on this notice finds every
        // member's buff in place.
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

    Ref<GameObject> impactParticles;
    float impactParticlesOffsetOnX = 0;
};

class HarvardAbilityState : public AbilityState<HarvardActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().StartAbility();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "FIRE") ability().PlayImpactEffect();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> HarvardActivatedAbility::CreateState() {
    return std::make_unique<HarvardAbilityState>(hero());
}

REGISTER_COMPONENT(HarvardActivatedAbility)
