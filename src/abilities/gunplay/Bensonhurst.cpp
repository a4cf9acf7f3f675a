#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// A burst that sweeps across the road and back, one shot for each zombie. Once enhanced, it is fired from one of two
// special weapons, if the hero has that.
class BensonhurstActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        if (HasRequestedWeapon())
            return hero().specialWeapon->GetDamage(target) * (NodeValue(AbilityId::AbilityPowerModifier2) / 100);
        return ActivatedAbility::GetBaseAbilityDamage(target) * (NodeSecondaryValue(AbilityId::HeroAbility) / 100);
    }

    bool HasRequestedWeapon() const {
        const Weapon* weapon = hero().specialWeapon;
        return SkillUtils::IsLearnt(*this, AbilityId::AbilityPowerModifier2) && weapon &&
               (weapon->id == "W_S_ASS_R_08" || weapon->id == "W_S_ASS_L_18");
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class BensonhurstAbilityState : public AbilityState<BensonhurstActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        if (ability().HasRequestedWeapon()) _hero->EquipWeaponInstant(_hero->specialWeapon);
        abilityTimer = ability().GetActiveDurationTime();
        idleTimer = 0;
        NotificationCenter::PostNotification("InvalidateCache");
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        if (attackTrack) attackTrack->onComplete.Remove({this, &BensonhurstAbilityState::PlayIdleAnimation});
    }

    void Update(float dt) override {
        AbilityState::Update(dt);
        _hero->LookAtTarget(false);
        abilityTimer -= dt;
        if (abilityTimer <= 0) return _hero->ChangeToDefaultState();
        idleTimer -= dt;
        if (idleTimer > 0) return;
        _hero->currentTarget = GetNextTarget();
        Fire();
    }

    void LateUpdate(float) override { FollowGrip(_hero->specialWeapon); }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        Zombie* target = _hero->currentTarget;
        if (!target || (event.name != _heroEvents->fireSpecial && event.name != _heroEvents->fire)) return;
        target->Hit(SkillUtils::AbilityHit(*_hero, ability().GetBaseAbilityDamage(target), Vec3(0), Vec3(0),
                                           RagdollDamageHint::None));
        if (SkillUtils::Roll(ability().NodeValue(AbilityId::AbilityPowerModifier)) && !target->IsDead())
            target->Knockback({1, 0, 0}, _hero, 0, kKnockbackDistance);
    }

private:
    static constexpr float kKnockbackDistance = 5;

    void InitAnimations() override {
        attackAnim = skeleton().FindAnimation("ability_bensonhurst");
        idleAnim = skeleton().FindAnimation("ability_bensonhurst_IDLE");
        attackAnimAlt = skeleton().FindAnimation("ranged_attack_assault");
        idleAnimAlt = skeleton().FindAnimation("ranged_idle_assault");
        AbilityState::InitAnimations();
    }

    // From the far side of the road to the near one, and back once everyone has been shot at.
    Zombie* GetNextTarget() {
        const List<Ref<Zombie>>& wave = LevelManager::instance()->activeZombies;
        List<Ref<Zombie>> possibleTargets = wave;
        possibleTargets.RemoveIf([this](Zombie* zombie) { return visitedTargets.Contains(zombie); });
        if (possibleTargets.empty()) {
            visitedTargets.clear();
            possibleTargets = wave;
            flipDirection = !flipDirection;
        }
        if (possibleTargets.empty()) return nullptr;
        const auto lane = [](const Zombie* zombie) { return zombie->transform().position().z; };
        Zombie* next =
            flipDirection ? std::ranges::min(possibleTargets, {}, lane) : std::ranges::max(possibleTargets, {}, lane);
        visitedTargets.push_back(next);
        return next;
    }

    void Fire() {
        const float shotSeconds =
            ability().HasRequestedWeapon() ? _hero->specialWeapon->GetTimeBetweenShots() : attackAnim->duration();
        // What this frame overran counts toward the next shot, so the pace is the same at any frame rate.
        idleTimer = std::max(idleTimer + shotSeconds, 0.f);
        PlayFireAnimation();
    }

    void PlayFireAnimation() {
        const bool withWeapon = ability().HasRequestedWeapon();
        attackTrack = Play(withWeapon ? attackAnimAlt : attackAnim, false);
        attackTrack->onComplete.Add({this, &BensonhurstAbilityState::PlayIdleAnimation});
        if (!withWeapon) return _hero->HideAllWeapons(true);
        _hero->EquipWeaponInstant(_hero->specialWeapon);
        if (auto* gun = dynamic_cast<RangedWeapon*>(_hero->specialWeapon.get())) gun->PlayMuzzle(0);
    }

    void PlayIdleAnimation(TrackRef entry) {
        if (skeleton().state().GetCurrent(trackIndex) == entry)
            Play(ability().HasRequestedWeapon() ? idleAnimAlt : idleAnim, true);
    }

    const Animation* attackAnim = nullptr;
    const Animation* idleAnim = nullptr;
    const Animation* attackAnimAlt = nullptr;
    const Animation* idleAnimAlt = nullptr;
    TrackRef attackTrack;
    // Seconds until the next shot, and until the end.
    float idleTimer = 0;
    float abilityTimer = 0;
    // A use takes up the sweep where the last one left it.
    List<SpawnRef<Zombie>> visitedTargets;
    bool flipDirection = false;
};

std::unique_ptr<ActivatedAbilityHeroState> BensonhurstActivatedAbility::CreateState() {
    return std::make_unique<BensonhurstAbilityState>(hero());
}

REGISTER_COMPONENT(BensonhurstActivatedAbility)
