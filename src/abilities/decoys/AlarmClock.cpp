#include "abilities/decoys/Decoy.h"
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "engine/tween/Animator.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Drops an alarm clock that draws every zombie, and explodes a little after the ability has ended. Once enhanced, it
// also leaves them all slowed.
class AlarmClockActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void ThrowAlarmClock() {
        GameObject& clock = alarmClock.Replace(*this, *alarmClockTemplate);
        clock.transform().SetLocalScale(clock.transform().localScale() + Vec3(1));
        clock.transform().SetPosition(Decoy::ChooseLanding());
        AbilityManager::instance()->Show(&clock);
        alarmClock.Start(*this, Move());
    }

    DERIVED_FIELDS(ActivatedAbility, alarmClockTemplate, explosionParticles)

private:
    // The clock's own first clip shows its fall.
    static constexpr float kThrowSeconds = 0.7f;

    void OnDestroy() override {
        alarmClock.Discard();
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine Move() {
        co_await Seconds(kThrowSeconds);
        if (!alarmClock.object()) co_return;
        BackgroundChooser::TempAttach(alarmClock.object());
        alarmClock.object()->GetComponent<Animator>()->Play("clock 0");
        SoundManager::instance()->PlaySound("ability_cock_crow");
        co_await alarmClock.Lure(GetActiveDurationTime());
        if (!alarmClock.object()) co_return;
        if (const float seconds = Total(AbilityId::AbilityPowerModifier); seconds > 0)
            SkillUtils::DebuffWave(hero(), ZombieDebuff::Slowed, seconds);
        alarmClock.Explode(*this, explosionParticles, NodeSecondaryValue(AbilityId::HeroAbility));
    }

    Ref<GameObject> alarmClockTemplate;
    Ref<GameObject> explosionParticles;
    Decoy alarmClock;
};

class AlarmClockAbilityState
    : public FireForwardingState<AlarmClockActivatedAbility, &AlarmClockActivatedAbility::ThrowAlarmClock> {
public:
    using FireForwardingState::FireForwardingState;

    void Begin(HeroState* lastState) override {
        FireForwardingState::Begin(lastState);
        PlayAlone("ability_oregon");
        AimForThrow(*_hero);
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> AlarmClockActivatedAbility::CreateState() {
    return std::make_unique<AlarmClockAbilityState>(hero());
}

REGISTER_COMPONENT(AlarmClockActivatedAbility)
