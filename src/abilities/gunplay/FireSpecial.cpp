/*
 * Gives the hero a timed damage boost and, if the gun is a rifle, plays a volley of one to three
 * shots. The state's Begin adds the boost, rolls the number of shots and starts the animation that
 * goes with it; fire events from that animation then call SnipeStrongest. With another weapon type
 * the boost is still given, but no shot is fired from here. The end of the animation returns the
 * hero to the default state.
 */
#include "abilities/gunplay/Sniping.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/SkillsManager.h"

class FireSpecialAbilityState : public ActivatedAbilityHeroState {
public:
    explicit FireSpecialAbilityState(Hero& hero) : ActivatedAbilityHeroState(hero, true) {}

    void Begin(HeroState* lastState) override {
        // Set ahead of the base Begin, so that the choice is already in place when that runs.
        _heroAnims->useNewAbilityAnimations = HasRifle();
        ActivatedAbilityHeroState::Begin(lastState);
        // This boost has a timer of its own and isn't tied to the length of the animation.
        Boost(AbilityId::WeaponDamage, kDamagePercent, baseAbility->Total(AbilityId::HeroAbility));
        if (HasRifle()) StartSniping();
        NotificationCenter::PostNotification("InvalidateCache", _hero);
    }

    void LateUpdate(float) override { FollowGrip(_hero->rangedWeapon.get()); }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        ActivatedAbilityHeroState::ProcessEvent(entry, event);
        if (!HasRifle()) return;
        if (event.name == _heroEvents->fire) SnipeStrongest(*_hero, nrOfShots);
        if (event.name == "ABILITY_FX_01_PUEBLO") _hero->currentTarget = nullptr;
    }

private:
    static constexpr float kDamagePercent = 2000;

    bool HasRifle() const { return _hero->rangedWeapon->weaponType == "Rifles"; }
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }

    void Boost(AbilityId mechanic, float percent, float seconds) const {
        SkillUtils::AddBuff(*_hero, *_hero, mechanic, percent, BuffDurationType::timer, seconds);
    }

    int RollShots() const {
        const float aim = baseAbility->Total(AbilityId::WeaponAim);
        // No aim means one shot without a roll. With aim above zero two shots are certain, and the
        // roll decides on the third.
        if (aim <= 0) return 1;
        return SkillUtils::Roll(aim) ? 3 : 2;
    }

    void StartSniping() {
        _hero->EquipWeaponInstant(_hero->rangedWeapon);
        nrOfShots = RollShots();
        // The number of shots is part of the animation's name, so 3 plays "ability_pueblo3". The
        // roll has to come first, and the same number later tells SnipeStrongest how many rounds
        // to provide.
        const Animation* shots = PlayAlone("ability_pueblo" + std::to_string(nrOfShots));

        const float critChance =
            SkillsManager::GetTotalSkillValue(_hero.get(), AbilityId::HeroAbility, nullptr, GameMode::Global, true)
                .ToFloat_Unsafe();
        // The critical bonus lasts as long as the chosen animation, so it can only be added once
        // that is known.
        if (critChance > 0) Boost(AbilityId::WeaponCritChance, critChance, shots->duration());
    }

    int nrOfShots = 1;
};

// A moment of enormous weapon damage. With a rifle it is spent on up to three shots at the strongest zombie.
class FireSpecialActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<FireSpecialAbilityState>(hero());
    }
};

REGISTER_COMPONENT(FireSpecialActivatedAbility)
