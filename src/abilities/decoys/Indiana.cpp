#include "abilities/decoys/Decoy.h"
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/scenery/BackgroundChooser.h"
#include "core/events/NotificationCenter.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "engine/tween/Animator.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Throws an alarm clock that draws every zombie until it explodes, which is just after the ability has ended. The throw
// also reloads his power weapon, and strengthens it if it is an SMG.
class IndianaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void ThrowAlarmClock() {
        GameObject& clock = alarmClock.Replace(*this, *alarmClockTemplate);
        clock.transform().SetLocalScale(clock.transform().localScale() + Vec3(1));
        AbilityManager::instance()->Show(&clock);
        alarmClock.Start(
            *this, Move({hero().GetHitBonePosition(), Decoy::ChooseLanding(), alarmClockAnimationCurve, kArcHeight}));
        WindUpSpecialWeapon();
    }

    DERIVED_FIELDS(ActivatedAbility, alarmClockTemplate, alarmClockAnimationCurve, explosionParticles)

private:
    static constexpr float kFlightSeconds = 0.3f;
    static constexpr float kArcHeight = 10;
    static constexpr float kDefaultTickingSeconds = 3;

    void OnDestroy() override {
        alarmClock.Discard();
        ActivatedAbility::OnDestroy();
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    // The ability node's weapon tag keeps the buff to SMGs.
    void WindUpSpecialWeapon() const {
        Weapon* special = hero().specialWeapon;
        if (!special) return;
        special->InstantReload();
        if (special->weaponType != "SMG") return;
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                            BuffDurationType::timer, GetActiveDurationTime());
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

    Routine Move(Arc arc) {
        const Ref<Animator> bells = alarmClock.object()->GetComponent<Animator>();
        bells->SetSpeed(0);
        co_await FlyOnArc(&alarmClock.object()->transform(), arc, kFlightSeconds, [](Vec3) {});
        alarmClock.object()->transform().SetPosition(arc.At(1));
        BackgroundChooser::TempAttach(alarmClock.object());
        bells->SetSpeed(1);
        bells->Play("clock 0");
        SoundManager::instance()->PlaySound("ability_alarm_clock");

        const float tickingSeconds = GetNode(AbilityId::HeroAbility) ? GetActiveDurationTime() : kDefaultTickingSeconds;
        co_await alarmClock.Lure(tickingSeconds);
        if (alarmClock.object()) alarmClock.Explode(*this, explosionParticles, 100);
    }

    Ref<GameObject> alarmClockTemplate;
    Curve alarmClockAnimationCurve;
    Ref<GameObject> explosionParticles;
    Decoy alarmClock;
};

class IndianaAbilityState : public AbilityState<IndianaActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        PlayAlone("ability_Indiana");
        AimForThrow(*_hero);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == _heroEvents->fire) ability().ThrowAlarmClock();
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> IndianaActivatedAbility::CreateState() {
    return std::make_unique<IndianaAbilityState>(hero());
}

REGISTER_COMPONENT(IndianaActivatedAbility)
