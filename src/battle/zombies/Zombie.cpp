#include "battle/zombies/Zombie.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/taps/TappingManager.h"
#include "battle/zombies/ZombieCommon.h"
#include "battle/zombies/ZombieCosmeticsJSON.h"
#include "battle/zombies/debuffs/ZombieAdditiveState.h"
#include "battle/zombies/kinds/ZombieCustomBehaviour.h"
#include "battle/zombies/states/AttackZombieState.h"
#include "battle/zombies/states/DieZombieState.h"
#include "battle/zombies/states/IdleZombieState.h"
#include "battle/zombies/states/TauntedZombieState.h"
#include "engine/base/Random.h"
#include "engine/physics/NavAgent.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/Camera.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionManager.h"
#include "state/tuning/GameVars.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(Zombie)

namespace {

constexpr float kFirstGrowlSeconds = 3;
constexpr float kSpeedSpread = 0.1f;
constexpr float kFarthestShuffle = 7;
constexpr float kShuffleSpeed = 7;
constexpr float kReachMargin = 0.1f;
constexpr float kPlayAreaTolerance = 0.1f;
constexpr float kDebuffTextSpacing = 2.3f;

}  // namespace

Zombie::Zombie() = default;
Zombie::~Zombie() = default;

void Zombie::OnCreate() {
    skeleton = GetComponentInChildren<WorldSkeleton>();
    ragdoll = GetComponentInChildren<Ragdoll>();
    cosmetics = GetComponentInChildren<ZombieCosmeticsJSON>();
    customBehaviour = GetComponent<ZombieCustomBehaviour>();
    agent = GetComponentInChildren<NavAgent>();
    agent->SetEnabled(false);

    healthBarBone = skeleton->GetBone("HEALTHBAR");
    hitBone = skeleton->GetBone("HIT");
    hitBoneCritical = skeleton->GetBone("HIT_CRITICAL");
    aimBone = skeleton->GetBone("AIM");

    idle = std::make_unique<IdleZombieState>(*this);
    waiting = std::make_unique<WaitingZombieState>(*this);
    walk = std::make_unique<WalkZombieState>(*this);
    attack = std::make_unique<AttackZombieState>(*this);
    die = std::make_unique<DieZombieState>(*this);
    taunt = std::make_unique<TauntedZombieState>(*this);
    ChangeState(*idle);
}

void Zombie::OnEnable() {
    if (MissionManager::exists()) speed = MissionManager::instance()->zombieDefinitions.At(Type).speed;
}

void Zombie::OnStart() {
    if (const Camera* camera = Camera::main()) skeleton->transform().SetRotation(camera->transform().rotation());
}

void Zombie::ResetZombie() {
    RemoveAllAdditiveStates();
    // A corpse that was put away early is still dying, and the end of that switches it off.
    const bool wasActive = gameObject().activeSelf();
    ChangeState(*idle);
    gameObject().SetActive(wasActive);

    target = oldTarget = nullptr;
    walk->shouldRun = false;
    inPlayArea = isInHorde = false;
    growlTimer = kFirstGrowlSeconds;
    Heal();

    speedBoost = 0;
    defaultAdjustedSpeed = speed * Random::Range(1 - kSpeedSpread, 1 + kSpeedSpread);
    zombieSpeedMultiplierList.clear();
    const Mission* mission = MissionManager::CurrentMission();
    const float modeFactor = mission && mission->HardMode() ? float{GameVars::zombieHardModeSpeedMultiplier} : 1;
    AddSpeedMultiplier(std::make_shared<ZombieSpeedMultiplier>(ZombieSpeedMultiplier{modeFactor}));

    ResetLook();
}

void Zombie::ResetLook() {
    RemoveRagdoll();
    hitTimer = 0;
    PaintHitFlash();
    skeleton->SetColor(Colors::kWhite);
    skeleton->SetScale({1, 1});
    skeleton->SetBonesToSetupPose();
    skeleton->state().ClearTracks();
    idle->Begin();
    skeleton->Advance(0);
    common->ShowHealthBar(true);
    common->ShowEffects(0);
    common->SetStandingOffset({});
    if (cosmetics) cosmetics->ApplyRandomPreset();
}

void Zombie::ResetZombieForHorde() {
    ResetZombie();
    isInHorde = true;
}

void Zombie::RemoveRagdoll() {
    if (ragdoll) ragdoll->Remove();
    ragdollApplied = false;
}

void Zombie::OnUpdate() {
    if (!currentState || !LevelManager::exists()) return;
    const float dt = Time::delta();
    StayInPlayArea();
    currentState->Update(dt);
    common->SetHealthBar(GetNormalizedHealth().ToFloat_Unsafe());
    common->ShowHealthBar(!IsDead());
    UpdateEffectsBar();
    UpdateHitFlash(dt);
    UpdateDebuffs(dt);
    UpdateGrowl(dt);
    ShuffleToAttackSlot(dt);
}

// A hero's attackers all stop at much the same spot, so each is drawn at its own attack slot. No rule sees this.
void Zombie::ShuffleToAttackSlot(float dt) {
    Vec3 wanted{};
    if (currentState == attack.get()) {
        wanted = Math::MoveTowards(Vec3{}, targetPosition - transform().position(), kFarthestShuffle);
    } else if (IsDead() || IsInAMovementStopState()) {
        return;
    }
    common->SetStandingOffset(Math::MoveTowards(common->standingOffset(), wanted, kShuffleSpeed * dt));
}

void Zombie::OnLateUpdate() {
    if (!currentState) return;
    const float dt = Time::delta();
    currentState->LateUpdate(dt);
    for (ZombieAdditiveState* state : additiveStates) state->LateUpdate(dt);
}

void Zombie::StayInPlayArea() {
    if (IsOnScreen() && !IsDead()) inPlayArea = true;
    if (HasEffect(ZombieDebuff::Scared)) inPlayArea = false;
    // A corpse is left to scroll away with the ground.
    if (!inPlayArea || IsDead()) return;

    const Vec3 position = transform().position();
    Vec3 inside = LevelManager::instance()->ClampPointToPlayArea(position);
    inside.y = 0;
    if (glm::distance(inside, position) > kPlayAreaTolerance) agent->Warp(inside);
}

void Zombie::UpdateGrowl(float dt) {
    if (growlTimer > 0) {
        growlTimer -= dt;
        return;
    }
    if (SoundManager::exists()) SoundManager::instance()->PlayZombieGrowlSound();
    growlTimer = Random::Range(2.f, 4.f);
}

void Zombie::ChangeState(ZombieState& state) {
    if (&state == currentState) return;
    if (currentState) currentState->End();
    currentState = &state;
    state.Begin();
}

void Zombie::AddSpeedMultiplier(std::shared_ptr<const ZombieSpeedMultiplier> multiplier) {
    zombieSpeedMultiplierList.push_back(std::move(multiplier));
    AdjustZombieSpeed();
}

void Zombie::RemoveSpeedMultiplier(const std::shared_ptr<const ZombieSpeedMultiplier>& multiplier) {
    zombieSpeedMultiplierList.Remove(multiplier);
    AdjustZombieSpeed();
}

void Zombie::AdjustZombieSpeed() {
    adjustedSpeed = defaultAdjustedSpeed;
    for (const auto& each : zombieSpeedMultiplierList) adjustedSpeed *= each->multiplier;
}

void Zombie::ResetSpeed() {
    walk->currentSpeed = adjustedSpeed;
    agent->SetStopped(false);
}

void Zombie::SetTarget(Hero* hero) {
    target = hero;
    targetPosition = HeroesManager::instance()->GetRandomHeroAttackPosition(hero, this);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_hero_targetted, hero);
}

void Zombie::CheckAndUpdateTarget() {
    if (target && !target->IsDead()) return;
    if (HasEffect(ZombieDebuff::Confused) || HasEffect(ZombieDebuff::Scared) || !HeroesManager::exists()) return;

    Hero* closest = HeroesManager::instance()->GetClosestHero(transform().position());
    if (closest && closest->currentState == closest->startState) closest = nullptr;
    target = closest;
    if (!closest) return;

    bool taunted = false;
    for (const Hero* hero : HeroesManager::instance()->heroesInMission) {
        if (hero && !hero->IsDead() && Random::Value() < hero->chanceToTauntZombies / 100) taunted = true;
    }
    taunted ? Taunt(closest) : SetTarget(closest);
}

bool Zombie::CanHitTarget() const {
    if (!target) return false;
    const float reach = target->radius + kReachMargin + radius;
    return glm::distance(transform().position(), target->transform().position()) < reach;
}

void Zombie::Taunt(Hero* hero) {
    if (IsDead()) return;
    if (!taunt->tauntHeroes.Contains(hero)) taunt->tauntHeroes.push_back(hero);
    ChangeState(*taunt);
}

void Zombie::Taunt(GameObject* object) {
    if (IsDead()) return;
    if (!taunt->tauntTargets.Contains(object)) taunt->tauntTargets.push_back(object);
    ChangeState(*taunt);
}

void Zombie::UnTaunt(Hero* hero) {
    taunt->tauntHeroes.Remove(hero);
    LeaveTaunt();
}

void Zombie::UnTaunt(GameObject* object) {
    taunt->tauntTargets.Remove(object);
    LeaveTaunt();
}

void Zombie::LeaveTaunt() {
    if (IsDead()) return;
    if (currentState == taunt.get()) ChangeState(*walk);
    CheckAndUpdateTarget();
}

bool Zombie::IsDead() const {
    return currentState == die.get() || !gameObject().activeInHierarchy();
}

bool Zombie::IsOnScreen() const {
    return transform().position().x < LevelManager::instance()->minPositionForTarget;
}

bool Zombie::IsZombieFollowed() const {
    return TappingManager::instance()->followedZombie.get() == this;
}

GVNumber Zombie::GetNormalizedHealth() const {
    return currentHp <= GVNumber::Zero ? GVNumber::Zero : currentHp / hp;
}

Vec3 Zombie::GetAttackPosition(bool critical) const {
    return (critical ? hitBoneCritical : hitBone).worldPosition();
}

Vec3 Zombie::GetDamageTextPosition() const {
    return healthBarBone.worldPosition();
}

Vec3 Zombie::GetCombatFeedbackTextPosition(int debuffIdx) const {
    const Vec3 top = healthBarBone.worldPosition();
    return {top.x, 0.5f * top.y + kDebuffTextSpacing * debuffIdx, top.z};
}

void Zombie::LookAtPosition(Vec3 point) {
    const Camera* camera = Camera::main();
    if (!camera) return;
    const Ray ray = camera->ScreenPointToRay(Vec2(camera->WorldToScreenPoint(point)));
    const auto distance = Plane{{0, 0, -1}, transform().position()}.Raycast(ray);
    if (!distance) return;
    // The puppet is drawn facing +x and then mirrored, so what lies ahead of it is always at a positive x.
    const Vec3 local = transform().InverseTransformPoint(ray.GetPoint(*distance));
    aimBone.SetLocalPosition({std::abs(local.x), local.y});
}

void Zombie::UpdateDirection(Vec3 direction) {
    const bool facesRight = direction.x > 0 && currentState != attack.get();
    skeleton->SetScale({facesRight ? -1 : 1, 1});
}
