#include "battle/taps/TappingManager.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/EffectsManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/scenery/DestructiblesManager.h"
#include "battle/taps/TapIndicator.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "devtools/CheatsMenu.h"
#include "engine/input/Input.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/ui/events/EventSystem.h"
#include "heroes/party/Party.h"
#include "heroes/stats/SkillsManager.h"
#include "liveops/offers/pigeon/Drone.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(TappingManager)

namespace {

constexpr int kTapParticlePoolSize = 20;
constexpr float kTapParticleSeconds = 1;
constexpr float kIndicatorSeconds = 3;
constexpr float kBossReachFactor = 1.5f;
constexpr Rect kDroneTapArea{-10, -10, 20, 20};

}  // namespace

void TappingManager::OnCreate() {
    LoomSingleton::OnCreate();
    PoolManager::instance()->CreatePool(tapParticles, kTapParticlePoolSize);
}

void TappingManager::OnUpdate() {
    if (!LevelManager::instance()->IsMissionOngoing()) return;
    if (directTargetActive) {
        directTargetTimer -= Time::delta();
        directTargetActive = directTargetTimer > 0;
    }
    // Asking what the pointer is over walks every canvas.
    if (!Input::pointerWentDown() && tapIndicatorTimer <= 0) return;
    if (EventSystem::IsPointerOverInterface()) return;
    if (Input::pointerWentDown()) TapAtPosition(Input::pointerPosition());
    tapIndicatorTimer -= Time::delta();
    if (tapIndicatorTimer <= 0) HideTapIndicator();
}

void TappingManager::TapAtPosition(Vec2 position) {
    if (LevelManager::instance()->directTargetingEnabled) DeselectZombie(nullptr);
    CheckZombieClick(position);
    if (DestructiblesManager::exists()) DestructiblesManager::instance()->CheckClick(position);
    if (!RewardsManager::instance()->CheckCoinClick(position)) PlayTapParticle({position, 0});
    TapIndicator::instance->Show();
    tapIndicatorTimer = kIndicatorSeconds;
    Mission* mission = MissionManager::CurrentMission();
    if (mission && LevelManager::instance()->IsMissionOngoing()) ++mission->nbTapsMission;
    FTUEManager::instance()->GameplayZoneTapped();
}

bool TappingManager::CheckZombieClick(Vec2 clickPos) {
    const Vec2 point(InCameraSpace(FromScreenToWorldPos({clickPos, 0})));
    CheckDroneClick(point);
    Zombie* zombie = ZombieUnder(point);
    if (!zombie) return false;
    SelectZombie(zombie);
    if (CheatsMenuMap::goldOnTap) RewardsManager::instance()->GiveRewardForZombie(zombie, nullptr, true);
    if (!CheatsMenuMap::damageOnTap && !CheatsMenuMap::zombieTapFeedback) return true;
    HitZombieWithDirectTap(zombie);
    TasksManager::Advance("tap_X_zombies");
    return true;
}

void TappingManager::CheckDroneClick(Vec2 point) const {
    const Ref<Drone> drone = Drone::instance;
    if (!drone || !drone->IsDroneActive()) return;
    if (kDroneTapArea.Contains(point - Vec2(InCameraSpace(drone->GetDronePosition())))) drone->PlayTapAnimation();
}

Zombie* TappingManager::ZombieUnder(Vec2 point) const {
    Zombie* nearest = nullptr;
    float nearestDepth = 0;
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        const Vec3 feet = InCameraSpace(zombie->transform().position());
        const Vec4 area = zombie->tapTargetArea;
        if (!Rect{feet.x + area.x, feet.y + area.y, area.z, area.w}.Contains(point)) continue;
        if (nearest && feet.z >= nearestDepth) continue;
        nearest = zombie;
        nearestDepth = feet.z;
    }
    return nearest;
}

void TappingManager::HitZombieWithDirectTap(Zombie* zombie) {
    RuleSet* rules = LevelManager::instance()->currentGameRules;
    if (rules && rules->OnZombieTap(zombie)) return;
    DamageInformation tap;
    if (CheatsMenuMap::damageOnTap) tap.damage = GetCurrentTapDamage();
    tap.ragdollDamageHint = RagdollDamageHint::Tap;
    SoundManager::instance()->PlaySoundEffectWithRandomPitch("tap_zombie");
    zombie->Hit(tap);
}

GVNumber TappingManager::GetCurrentTapDamage() const {
    GVNumber lowest;
    for (const Hero* hero : Party()) {
        // An inactive hero has yet to join the first mission.
        if (!hero || !hero->gameObject().activeSelf() || !hero->rangedWeapon) continue;
        const GVNumber damage = hero->rangedWeapon->GetDamage(nullptr);
        if (lowest == GVNumber() || damage < lowest) lowest = damage;
    }
    if (lowest == GVNumber()) return lowest;
    return SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(lowest * kTapDamageShare, {},
                                                                   AbilityId::ExtraTapDamage);
}

void TappingManager::PlayTapParticle(Vec3 position) {
    const Ref<GameObject> effect = PoolManager::Get(tapParticles);
    effect->transform().SetPosition(FromScreenToWorldPos(position));
    EffectsManager::instance()->PlayEffect(effect->GetComponent<ParticleSystem>(), kTapParticleSeconds);
}

void TappingManager::HideTapIndicator() {
    TapIndicator::instance->Hide();
    tapIndicatorTimer = 0;
}

void TappingManager::SelectZombie(Zombie* zombie) {
    if (zombie != followedZombie.get()) Follow(zombie);
}

void TappingManager::DeselectZombie(Zombie* zombie) {
    if (!zombie || zombie == followedZombie.get()) Follow(nullptr);
}

void TappingManager::Follow(Zombie* zombie) {
    followedZombie = zombie;
    for (Hero* hero : Party()) {
        if (hero) hero->currentTarget = hero->followTarget = zombie;
    }
}

Vec3 TappingManager::FromScreenToWorldPos(Vec3 position) const {
    const Ray ray = mainCamera->ScreenPointToRay(Vec2(position));
    return ray.GetPoint(Plane{{0, 0, -1}, Vec3(0)}.Raycast(ray).value_or(0));
}

Vec3 TappingManager::InCameraSpace(Vec3 world) const {
    return mainCamera->transform().InverseTransformPoint(world);
}

Zombie* TappingManager::FindZombieAtPosition(Vec3 position, bool screenPosition) const {
    const Vec2 point(screenPosition ? position : mainCamera->WorldToScreenPoint(position));
    for (Zombie* zombie : LevelManager::instance()->activeZombies) {
        const Vec2 miss = glm::abs(Vec2(mainCamera->WorldToScreenPoint(zombie->GetAttackPosition(false))) - point);
        const Vec2 reach = Vec2(xOffset, yOffset) * (zombie->isBoss ? kBossReachFactor : 1);
        if (miss.x < reach.x && miss.y < reach.y) return zombie;
    }
    return nullptr;
}

std::optional<Vec3> TappingManager::DirectTarget() {
    const TappingManager& taps = *instance();
    if (!taps.directTargetActive) return std::nullopt;
    return taps.FromScreenToWorldPos({taps.directTargetPosition, 0});
}
