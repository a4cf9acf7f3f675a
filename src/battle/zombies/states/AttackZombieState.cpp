#include "battle/zombies/states/AttackZombieState.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "core/locale/Locale.h"
#include "core/util/RandomLists.h"
#include "engine/physics/NavAgent.h"
#include "engine/skeleton/AnimationState.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/stats/TagList.h"
#include "missions/model/MissionManager.h"

namespace {

constexpr float kBlindMissChance = 0.75f;
constexpr float kMissTextSeconds = 0.9f;
// Of the hero's full health.
constexpr float kLeastTournamentDamage = 0.005f;
constexpr float kCounterKnockbackDistance = 20;
constexpr float kBanishSeconds = 3;

bool RollCounterSkill(const Hero& hero, AbilityId id) {
    return Random::Value() < SkillsManager::GetSkillTreeAndBuffsValue(&hero, id).ToFloat_Unsafe() / 100;
}

}  // namespace

AttackZombieState::AttackZombieState(Zombie& zombie)
    : ZombieState(zombie), idleAnim(GetAnimation(animations.idle)), attackAnims(GetAnimations(animations.attack)) {}

void AttackZombieState::Begin() {
    zombie.agent->SetEnabled(false);
    zombie.UpdateDirection({});
    tracks().SetAnimation(ZombieAnimLayers::Base, idleAnim, true);
    tracks().onEvent.Add(this, &AttackZombieState::OnAnimationEvent);
    attackTimer = 1 / zombie.attackRate;
}

void AttackZombieState::End() {
    tracks().onEvent.Remove(this, &AttackZombieState::OnAnimationEvent);
}

void AttackZombieState::Update(float dt) {
    ZombieState::Update(dt);
    // A riot zombie arrives here once its shield is down, even while it is stunned.
    if (zombie.IsInAMovementStopState()) return;
    attackTimer -= dt;
    if (attackTimer > 0) return;
    if (zombie.CanHitTarget() && !zombie.target->IsDead()) return StartAttack();
    zombie.CheckAndUpdateTarget();
    zombie.ChangeState(*zombie.walk);
}

void AttackZombieState::StartAttack() {
    attackTimer = (zombie.HasEffect(ZombieDebuff::Sedated) ? 2 : 1) / zombie.attackRate;
    const TrackRef swing = tracks().SetAnimation(ZombieAnimLayers::Base, RandomItem(attackAnims), false);
    swing->timeScale = std::max(1.f, swing->duration() / attackTimer);
    tracks().AddAnimation(ZombieAnimLayers::Base, idleAnim, true);
}

void AttackZombieState::OnAnimationEvent(TrackRef, const AnimationEvent& event) {
    // Kept apart from the zombie's target, which a blow that wipes the party clears.
    const Ref<Hero> hero = zombie.target;
    if (event.name != "ATTACK" || !hero) return;
    if (zombie.HasEffect(ZombieDebuff::Blinded) && Chances::Check(kBlindMissChance)) {
        DamageManager::instance()->ShowCombatFeedback(Locale::GetString("String_Miss"), zombie.targetPosition,
                                                      Colors::kYellow, false, kMissTextSeconds, false, nullptr);
        return;
    }
    hero->Hit(DamageAgainst(*hero), &zombie);
    if (hero) SufferCounterSkills(*hero);
}

GVNumber AttackZombieState::DamageAgainst(Hero& hero) const {
    const Mission* mission = MissionManager::CurrentMission();
    if (mission && mission->gameMode() == GameMode::Crux)
        return std::max(zombie.zombieDamage, hero.GetMaxHealth() * kLeastTournamentDamage);
    return zombie.zombieDamage * LevelManager::instance()->enrageMultiplier;
}

void AttackZombieState::SufferCounterSkills(Hero& hero) {
    if (RollCounterSkill(hero, AbilityId::KnockbackChance)) {
        const Vec3 away = zombie.transform().position() - hero.transform().position();
        zombie.Knockback(Math::Normalized(Vec3(away.x, 0, away.z)), &hero, 0, kCounterKnockbackDistance);
    }
    if (RollCounterSkill(hero, AbilityId::YumaBanish) && zombie.inPlayArea)
        zombie.ApplyDebuffStates(ZombieDebuff::Stunned, kBanishSeconds, &hero, 0);
    if (RollCounterSkill(hero, AbilityId::GoToOthers)) {
        const List<Hero*>& others = HeroesManager::instance()->GetCurrentHerosWithTags({"Others"}, &hero, nullptr);
        if (!others.empty()) zombie.target = RandomItem(others);
    }
}
