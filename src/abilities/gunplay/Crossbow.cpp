#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

class CrossbowAbilityState : public ActivatedAbilityHeroState {
public:
    using ActivatedAbilityHeroState::ActivatedAbilityHeroState;

    void Begin(HeroState* lastState) override {
        ActivatedAbilityHeroState::Begin(lastState);
        const Animation* shots =
            PlayAlone(baseAbility->CheckIfDoubleFireAbility() ? "ability_bowman2" : "ability_bowman1");
        Boost(AbilityId::WeaponDamage,
              SkillsManager::GetSkillTreeAndBuffsValue(_hero.get(), AbilityId::HeroAbility).ToFloat_Unsafe(),
              shots->duration());
        Boost(AbilityId::WeaponInstantKill, baseAbility->Total(AbilityId::WeaponAim), shots->duration());
        NotificationCenter::PostNotification("InvalidateCache", _hero.get());
        AimForThrow(*_hero);
    }

    void LateUpdate(float) override { FollowGrip(_hero->rangedWeapon.get()); }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        ActivatedAbilityHeroState::ProcessEvent(entry, event);
        if (event.name != _heroEvents->fire) return;
        Weapon* weapon = _hero->currentWeapon ? _hero->currentWeapon.get() : _hero->rangedWeapon.get();
        if (weapon->GetWeaponTargetType() != WeaponTargetType::Zombie) return;
        // An empty magazine would waste the use.
        if (weapon->isReloading()) weapon->InstantReload();
        _hero->currentTarget = LevelManager::instance()->AcquireStrongestTarget(_hero);
        weapon->Fire(_hero->currentTarget.get(), 0, true);
    }

private:
    void OnAnimationComplete(TrackRef) override {
        _hero->ChangeToDefaultState();
        NotificationCenter::PostNotification("InvalidateCache", _hero.get());
    }

    void Boost(AbilityId mechanic, float percent, float seconds) const {
        if (percent > 0) SkillUtils::AddBuff(*_hero, *_hero, mechanic, percent, BuffDurationType::timer, seconds);
    }
};

// Fires the hero's own gun at the strongest zombie, much strengthened: once, or twice on a double fire.
class CrossbowActivatedAbility : public ActivatedAbility {
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

std::unique_ptr<ActivatedAbilityHeroState> CrossbowActivatedAbility::CreateState() {
    return std::make_unique<CrossbowAbilityState>(hero());
}

REGISTER_COMPONENT(CrossbowActivatedAbility)
