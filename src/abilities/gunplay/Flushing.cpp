/*
 * Drives a burst of fire from the special weapon that is paced by the state instead of by the
 * usual attack. The ability works out how long the burst may last, adds the timed buffs, fills the
 * magazine and picks the first target. The state waits for the opening animation, then starts one
 * attack animation per shot, and the events in those animations make the weapon fire. When the
 * magazine is empty the hero goes back to the default state, and leaving the state throws away
 * rounds that remain.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/states/GripAnimations.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Buff.h"

// A rage: fills the power weapon beyond its usual magazine, and empties it into the strongest zombie.
class FlushingActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        Weapon* weapon = hero().specialWeapon;
        // The ability must last long enough to empty the magazine: 50 rounds at 0.1 seconds need 5
        // seconds, so a node value of 4 is raised to 5 and one of 8 stays. Without a special
        // weapon the node value alone counts.
        const float magazineSeconds =
            weapon ? static_cast<float>(weapon->GetAmmoCapacity()) * weapon->GetTimeBetweenShots() : 0;
        return std::max(magazineSeconds, NodeValue(AbilityId::HeroAbility));
    }

    void StartAbility() const {
        // Without the node there are no buffs, no refill and no new target, and the state goes on
        // with the rounds the weapon already has.
        if (!GetNode(AbilityId::HeroAbility)) return;
        const float seconds = GetActiveDurationTime();
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, kDamagePercent, BuffDurationType::timer, seconds);
        Weapon* weapon = hero().specialWeapon;
        if (!weapon) return;
        Buff& magazine =
            SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponCapacity, NodeSecondaryValue(AbilityId::HeroAbility),
                                BuffDurationType::timer, seconds);
        magazine.weaponTags = {"Special"};
        // Filled after the capacity buff is added, so that the larger magazine can be counted.
        weapon->ammoCurrent = weapon->GetAmmoCapacity();
        hero().currentTarget = LevelManager::instance()->AcquireStrongestTarget(&hero());
    }

    DERIVED_FIELDS(ActivatedAbility, rageAnimation)

    // Loops over whatever else the hero does meanwhile.
    std::string rageAnimation;

private:
    static constexpr float kDamagePercent = 50;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class FlushingAbilityState : public AbilityState<FlushingActivatedAbility> {
public:
    explicit FlushingAbilityState(Hero& hero)
        : AbilityState(hero), fireAnimationRanged(skeleton(), "attack"), idleAnimationRanged(skeleton(), "idle") {}

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        // The loop doesn't finish by itself, so End has to clear this track.
        skeleton().state().SetAnimation(kRageTrack, ability().rageAnimation, true);
        canStartShooting = false;
        isSpecialWeaponEquipped = false;
        idleTimer = 0;
        if (trackEntry) trackEntry->onComplete.Add({this, &FlushingAbilityState::AllowShooting});
        ability().StartAbility();
        NotificationCenter::PostNotification("InvalidateCache");
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        // Rounds beyond the usual magazine must not outlive the ability, so what is left is
        // dropped.
        if (_hero->specialWeapon) _hero->specialWeapon->ammoCurrent = 0;
        skeleton().state().ClearTrack(kRageTrack);
        // Otherwise a late completion could still call into a state that has ended.
        if (attackTrack) attackTrack->onComplete.Remove({this, &FlushingAbilityState::PlayIdleAnimation});
    }

    void Update(float dt) override {
        if (!canStartShooting) return;
        AbilityState::Update(dt);
        _hero->LookAtTarget(false);
        // The timer starts at 0, so the first shot may come as soon as shooting is allowed. After
        // a shot with 0.1 seconds between shots, updates of 0.04 bring it to 0.06, 0.02 and -0.02,
        // and the third one may fire again.
        idleTimer -= dt;
        if (idleTimer > 0) return;
        if (!_hero->specialWeapon || _hero->specialWeapon->ammoCurrent < 1) return _hero->ChangeToDefaultState();
        if (_hero->currentTarget && !_hero->currentTarget->IsDead()) return Fire();
        // A missing or dead target costs one update: the new one is taken here, and as the timer
        // has already run out, the next update can fire at it.
        _hero->currentTarget = LevelManager::instance()->AcquireStrongestTarget(_hero);
    }

    void LateUpdate(float) override { FollowGrip(_hero->specialWeapon); }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        // The round leaves the weapon here, at the animation's event. Fire only starts the
        // animation and the wait.
        if (event.name != _heroEvents->fireSpecial && event.name != _heroEvents->fire) return;
        Weapon* weapon = _hero->specialWeapon;
        if (!weapon || weapon->GetWeaponTargetType() != WeaponTargetType::Zombie) return;
        weapon->Fire(_hero->currentTarget.get(), 0, _hero->IsAbilityActive() && ability().normalHitsCountAsAbility);
    }

private:
    static constexpr int kRageTrack = 2;

    void AllowShooting(TrackRef) { canStartShooting = true; }
    void PlayIdleAnimation(TrackRef) { Play(idleAnimationRanged.For(_hero->specialWeapon), true); }

    void Fire() {
        _hero->specialWeapon->ResetFireTimer();
        idleTimer = _hero->specialWeapon->GetTimeBetweenShots();
        PlayFireAnimation();
    }

    void PlayFireAnimation() {
        // std::exchange returns the old value, so the weapon is drawn at the first shot and not
        // again during this use.
        if (!std::exchange(isSpecialWeaponEquipped, true)) _hero->EquipWeaponInstant(_hero->specialWeapon);
        attackTrack = Play(fireAnimationRanged.For(_hero->specialWeapon), false);
        // Each attack plays once, and its completion brings back the looping idle until the next
        // shot.
        attackTrack->onComplete.Add({this, &FlushingAbilityState::PlayIdleAnimation});
    }

    GripAnimations fireAnimationRanged;
    GripAnimations idleAnimationRanged;
    TrackRef attackTrack;
    // Seconds until the next shot.
    float idleTimer = 0;
    // From the end of the opening animation.
    bool canStartShooting = false;
    bool isSpecialWeaponEquipped = false;
};

std::unique_ptr<ActivatedAbilityHeroState> FlushingActivatedAbility::CreateState() {
    return std::make_unique<FlushingAbilityState>(hero());
}

REGISTER_COMPONENT(FlushingActivatedAbility)
