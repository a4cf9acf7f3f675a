/*
 * Plays a volley of one to three shots whose animation depends on the number rolled and on the
 * gun's grip. Begin adds the team's damage bonus, draws the gun, rolls the shots and picks the
 * animation, whose length then limits the critical bonus and sets the length reported for the
 * ability. Fire events during the volley call SnipeStrongest, and the end of the animation returns
 * the hero to the default state.
 */
#include "abilities/gunplay/Sniping.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Skill.h"

class SnowTrooperAbilityState : public ActivatedAbilityHeroState {
public:
    using ActivatedAbilityHeroState::ActivatedAbilityHeroState;

    void Begin(HeroState* lastState) override {
        _heroAnims->useNewAbilityAnimations = true;
        ActivatedAbilityHeroState::Begin(lastState);
        const float critChance = baseAbility->Total(AbilityId::HeroAbility);
        SkillTreeNode* node = baseAbility->GetNode(AbilityId::HeroAbility);
        // The damage bonus needs both the node and its secondary team condition. It is tied to the
        // active ability, not to a timer.
        if (node && Skill::CheckSecondaryTeamConditionForNode(*node))
            Boost(AbilityId::WeaponDamage, kTeamDamagePercent, BuffDurationType::while_ability_active, 0);

        _hero->EquipWeaponInstant(_hero->rangedWeapon);
        nrOfShots = RollShots();
        // Number and grip make up the name: two shots with a sniper grip play
        // "ability_fairbanks2_sniper". Both have to be settled before this line.
        volley = PlayAlone(fmt::format("ability_fairbanks{}_{}", nrOfShots, EnumName(Grip())));

        // The critical bonus is timed by the volley, so it must come after the animation has been
        // chosen.
        if (critChance > 0) Boost(AbilityId::WeaponCritChance, critChance, BuffDurationType::timer, volley->duration());
        NotificationCenter::PostNotification("InvalidateCache");
    }

    void LateUpdate(float) override { FollowGrip(_hero->rangedWeapon.get()); }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        ActivatedAbilityHeroState::ProcessEvent(entry, event);
        // Other weapon types play their volley too, but their events fire no shot from here.
        if (_hero->rangedWeapon->weaponType != "Rifles") return;
        // The size of the whole volley is passed at each event, not the shots that remain, as it
        // is the least the magazine must hold.
        if (event.name == _heroEvents->fire) SnipeStrongest(*_hero, nrOfShots);
        if (event.name == "ABILITY_FX_01_FAIRBANKS") _hero->currentTarget = nullptr;
    }

    float GetAnimDuration() const override {
        // The base answers until Begin has chosen a volley.
        return volley ? volley->duration() : ActivatedAbilityHeroState::GetAnimDuration();
    }

private:
    static constexpr float kTeamDamagePercent = 100;

    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }

    void Boost(AbilityId mechanic, float percent, BuffDurationType durationType, float seconds) const {
        SkillUtils::AddBuff(*_hero, *_hero, mechanic, percent, durationType, seconds);
    }

    int RollShots() const {
        const float chance = baseAbility->NodeValue(AbilityId::AbilityPowerModifier);
        // Without the talent there is one shot. With it a second is certain, and the roll decides
        // on the third.
        if (chance <= 0) return 1;
        return SkillUtils::Roll(chance) ? 3 : 2;
    }

    // The grips without a volley of their own take the rifle's.
    WeaponGripTypeRanged Grip() const {
        using enum WeaponGripTypeRanged;
        const WeaponGripTypeRanged grip = _hero->rangedWeapon->grip;
        return grip == dual || grip == handgun || grip == sniper || grip == bow ? grip : rifle;
    }

    int nrOfShots = 1;
    const Animation* volley = nullptr;
};

// Up to three shots of a rifle at the strongest zombie, with a better chance of a critical hit. It lasts as they do.
class SnowTrooperActivatedAbility : public ActivatedAbility {
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<SnowTrooperAbilityState>(hero());
    }
};

REGISTER_COMPONENT(SnowTrooperActivatedAbility)
