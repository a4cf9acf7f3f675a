#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

class BowmanAbilityState : public ActivatedAbilityHeroState {
public:
    explicit BowmanAbilityState(Hero& hero) : ActivatedAbilityHeroState(hero, true) {}

    void Begin(HeroState* lastState) override {
        ActivatedAbilityHeroState::Begin(lastState);
        nrOfShots = RollShots();
        AnimationState& tracks = skeleton().state();
        tracks.ClearTracks();
        for (const char* name : {"ability_bowman_IN", anims[nrOfShots - 1], "ability_bowman_OUT"})
            tracks.AddAnimation(trackIndex, name, false);
    }

    void LateUpdate(float) override { FollowGrip(_hero->rangedWeapon.get()); }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        ActivatedAbilityHeroState::ProcessEvent(entry, event);
        if (event.name == _heroEvents->fire) LooseArrow();
    }

    int nrOfShots = 1;

private:
    static constexpr std::array anims{"ability_bowman1", "ability_bowman2", "ability_bowman3"};

    void OnAnimationComplete(TrackRef) override {
        if (!_heroAnims->useNewAbilityAnimations) _hero->ChangeToDefaultState();
    }

    int RollShots() const {
        const float second =
            SkillsManager::GetTotalSkillValue(_hero.get(), AbilityId::HeroAbility, nullptr, GameMode::Global, true)
                .ToFloat_Unsafe();
        const float third = baseAbility->Total(AbilityId::AbilityPowerModifier);
        int shots = SkillUtils::Roll(second) ? 2 : 1;
        if (third > 0 && SkillUtils::Roll(third)) ++shots;
        return shots;
    }

    void LooseArrow() const {
        RangedWeapon& bow = *_hero->rangedWeapon;
        bow.ammoCurrent = std::max(bow.ammoCurrent, nrOfShots);
        Zombie* target = LevelManager::instance()->AcquireStrongestTarget(_hero);
        _hero->currentTarget = target;
        if (!target) return;
        // A plain factor, not a percentage.
        const GVNumber damage = bow.GetDamage(target) * baseAbility->Total(AbilityId::HeroAbility);
        target->Hit(SkillUtils::AbilityHit(*_hero, damage, Vec3(0), {1, 0, 0}, RagdollDamageHint::Critical));
    }
};

// One arrow for the strongest zombie, and with luck a second and a third.
class BowmanActivatedAbility : public ActivatedAbility {
public:
    // A second for each arrow, and two to take up the bow and put it away.
    float GetBaseDurationTime() const override {
        const auto* state = static_cast<const BowmanAbilityState*>(hero().activatedState);
        return static_cast<float>((state ? state->nrOfShots : 1) + 2);
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

std::unique_ptr<ActivatedAbilityHeroState> BowmanActivatedAbility::CreateState() {
    return std::make_unique<BowmanAbilityState>(hero());
}

REGISTER_COMPONENT(BowmanActivatedAbility)
