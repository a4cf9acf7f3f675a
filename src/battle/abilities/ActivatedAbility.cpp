#include "battle/abilities/ActivatedAbility.h"

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "devtools/CheatsMenu.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/routines/Scheduler.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(ActivatedAbility)

namespace {

constexpr float kMaxCooldownCutPercent = 90;
constexpr float kTournamentCooldownDivisor = 5;
constexpr float kShortCooldownSeconds = 5;
constexpr float kAbilityTitleSeconds = 0.9f;

}  // namespace

ActivatedAbility::ActivatedAbility() = default;
ActivatedAbility::~ActivatedAbility() = default;

void ActivatedAbility::OnCreate() {
    _hero = GetComponent<Hero>();
    NotificationCenter::AddObserver({this, &ActivatedAbility::HandleCacheInvalidationEvent}, "InvalidateCache");
    NotificationCenter::AddObserver({this, &ActivatedAbility::HandleStageTransition}, "BackgroundStopped");
}

void ActivatedAbility::OnStart() {
    if (!MissionManager::exists()) return SetEnabled(false);
    chargeStartTime = _hero->data->chargeStartTime();
    status = isCharging() ? AbilityStatus::COOLDOWN : AbilityStatus::READY;
    CheckEndCharging();

    activatedState = CreateState();
    activatedState->Init();
    _hero->activatedState = activatedState.get();
}

std::unique_ptr<ActivatedAbilityHeroState> ActivatedAbility::CreateState() {
    return std::make_unique<ActivatedAbilityHeroState>(hero());
}

void ActivatedAbility::OnUpdate() {
    // The clock may have been set back.
    if (isCharging()) chargeStartTime = std::min(chargeStartTime, Clock::LocalNow());
    if (_hero->IsDead()) {
        activeDurationTimer = 0;
    } else if (status == AbilityStatus::NONE) {
        status = AbilityStatus::READY;
    } else if (status == AbilityStatus::COOLDOWN) {
        UpdateCooldown();
    } else if (status == AbilityStatus::ACTIVE) {
        UpdateActive();
    }
}

void ActivatedAbility::OnDestroy() {
    NotificationCenter::RemoveObserver({this, &ActivatedAbility::HandleCacheInvalidationEvent}, "InvalidateCache",
                                       true);
    NotificationCenter::RemoveObserver({this, &ActivatedAbility::HandleStageTransition}, "BackgroundStopped", true);
    // When the whole scene goes, there is nothing left to tidy.
    if (!LevelManager::exists() || !SkillsManager::exists()) return;
    Interrupt();
    tauntedZombies.Release();
    objectsToRelease.Release();
    pooledObjects.Release();
    for (GameObject* spawned : spawnedObjects) Destroy(spawned);
}

void ActivatedAbility::UpdateCooldown() {
    if (isCharging()) {
        const float lag = (1 - GameTimeManager::GetAbilityCooldownMultiplier()) * TimeUtils::UnscaledDeltaTime();
        chargeStartTime = chargeStartTime.AddSeconds(lag);
    }
    CheckEndCharging();
    if (!isCharging()) status = AbilityStatus::READY;
}

void ActivatedAbility::CheckEndCharging() {
    if (!isCharging()) return;
    const Mission* mission = MissionManager::CurrentMission();
    if (mission && mission->missionId() == MissionId::FTUE && FTUEManager::instance()->blocked)
        chargeStartTime = chargeStartTime.AddSeconds(Time::unscaledDelta());
    if (GetCooldownLeft() > 0) return;
    chargeStartTime = DateTime::Min();
    AnnounceReady();
}

void ActivatedAbility::UpdateActive() {
    activeDurationTimer -= Time::delta();
    if (activeDurationTimer > 0) return;
    Finish();
    if (isInstantAbility && GetCooldownTime() <= 0) {
        status = AbilityStatus::READY;
        SoundManager::instance()->PlaySound("ability_ready");
    } else {
        status = AbilityStatus::COOLDOWN;
        if (!isInstantAbility || forceCooldownCalculationAfterInstantTrigger) StartCooldownTimer();
    }
    AfterFinish();
}

void ActivatedAbility::Use() {
    if (!_hero->CanUseAbility()) return;
    isInstantAbility = false;
    StartActive();
    AnnounceUse();
    CustomUseHandler();

    _hero->AdvanceTask("use_H_ability_X_times");
    TasksManager::Advance("use_abilities_X_times");
    FTUEManager::instance()->SpecialAbilityUsed(_hero);
}

void ActivatedAbility::AnnounceUse() {
    using enum BuffEventType;
    SkillsManager& skills = *SkillsManager::instance();
    ActionPhaseCallbacks::OnHeroAbilityUsed.NotifyAction(_hero.get());
    skills.CreateBuffsWhileActivatedAbility(this, _hero);
    skills.CreateBuffsForEvent(on_any_ability, nullptr, true);
    skills.CreateBuffsForEvent(on_own_ability, _hero);
    skills.CreateBuffsForEvent(on_other_ability, _hero, true, _hero);
    if (_hero->data->Tags().Contains("Male")) skills.CreateBuffsForEvent(on_other_ability_male, _hero, true, _hero);
    if (_hero->data->Tags().Contains("Female")) skills.CreateBuffsForEvent(on_other_ability_female, _hero, true, _hero);
    for (Zombie* zombie : List(LevelManager::instance()->activeZombies))
        skills.CreateDebuffsForZombieEvent(zombie, on_own_ability, _hero);
}

void ActivatedAbility::AnnounceReady() {
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_own_ability_ready, _hero);
}

void ActivatedAbility::HandleStageTransition(const Notification&) {
    if (sendReadyEventAfterStageTransition && status == AbilityStatus::READY) AnnounceReady();
}

void ActivatedAbility::TriggerInstant() {
    if (status == AbilityStatus::ACTIVE) return;
    isInstantAbility = true;
    StartActive();
}

void ActivatedAbility::StartActive() {
    if (!_hero->activatedState) return;
    _hero->ChangeState(_hero->activatedState);
    status = AbilityStatus::ACTIVE;
    activeDurationTimer = GetActiveDurationTime();
    if (activeDurationTimer == 0) activeDurationTimer = _hero->activatedState->GetAnimDuration();
    // The first blow may have ended the stage or the mission, and the use with it.
    if (!_hero->CanUseAbility()) Interrupt();
}

void ActivatedAbility::CustomUseHandler() {
    const SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
    if (!node) return;
    DamageManager::instance()->ShowCombatFeedback(Locale::GetString(node->titleID), _hero->GetCombatMsgPosition(),
                                                  AbilityColor, true, kAbilityTitleSeconds);
}

void ActivatedAbility::Finish() {
    EndUse();
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_own_ability_end, _hero);
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_other_ability_end, _hero, true);
    StopAllParticles(false);
    _hero->ChangeToDefaultState();
}

void ActivatedAbility::Interrupt() {
    if (status != AbilityStatus::ACTIVE) return;
    status = AbilityStatus::COOLDOWN;
    EndUse();
}

void ActivatedAbility::EndUse() {
    activeDurationTimer = 0;
    CleanupAbility();
    tauntedZombies.Release();
    objectsToRelease.Release();
}

void ActivatedAbility::StopAllParticles(bool clear) {
    if (activatedState) activatedState->usedParticles.Stop(clear);
}

bool ActivatedAbility::IsAtRest() const {
    const auto shows = [](const GameObject* spawned) { return spawned && spawned->activeSelf(); };
    return !Scheduler::RunsAnyOf(*this) && !objectsToRelease.AnyActive() && !pooledObjects.AnyActive() &&
           std::ranges::none_of(spawnedObjects, shows);
}

float ActivatedAbility::GetBaseCooldownTime() const {
    const SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
    if (!node) return baseCooldownTime;
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return node->GetCurrentDuration();
    if (mission->gameMode() == GameMode::Crux) return node->GetCurrentDuration() / kTournamentCooldownDivisor;
    return node->GetCurrentDuration() * mission->cooldownMultiplier();
}

float ActivatedAbility::GetCooldownTime() const {
    if (!_hero) return 0;
    if (!valueCached) {
        const float base = GetBaseCooldownTime();
        cachedCooldownTime = base - base * std::min(Total(AbilityId::AbilityCooldown), kMaxCooldownCutPercent) / 100;
        valueCached = true;
    }
    return cachedCooldownTime;
}

float ActivatedAbility::GetCooldownLeft() const {
    if (!isCharging()) return 0;
    return static_cast<float>((chargeStartTime - Clock::LocalNow()).totalSeconds() + GetCooldownTime());
}

float ActivatedAbility::GetNormalisedCooldownLeft() const {
    const float whole = GetCooldownTime();
    return whole > 0 ? GetCooldownLeft() / whole : 0;
}

float ActivatedAbility::GetActiveDurationTime() const {
    return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(GetBaseDurationTime(), _hero.get(),
                                                               AbilityId::AbilityDuration)
        .ToFloat_Unsafe();
}

float ActivatedAbility::GetActiveNormalisedCooldownLeft() const {
    const float whole = GetActiveDurationTime();
    return whole > 0 ? activeDurationTimer / whole : 0;
}

void ActivatedAbility::SetCooldownLeft(float seconds) {
    chargeStartTime = Clock::LocalNow().AddSeconds(seconds - GetCooldownTime());
}

void ActivatedAbility::StartCooldownTimer() {
    SetCooldownLeft(CheatsMenu::shortAbilityCooldowns ? kShortCooldownSeconds : GetCooldownTime());
}

void ActivatedAbility::StartFixedCooldown(int seconds) {
    Interrupt();
    status = AbilityStatus::COOLDOWN;
    SetCooldownLeft(static_cast<float>(seconds));
}

void ActivatedAbility::ResetCooldown() {
    SetCooldownLeft(0);
}

void ActivatedAbility::DecreaseCooldown(float percentDecrease) {
    if (percentDecrease < 0) {
        Interrupt();
        status = AbilityStatus::COOLDOWN;
        SetCooldownLeft(-percentDecrease / 100 * GetCooldownTime());
    } else if (isCharging()) {
        chargeStartTime = chargeStartTime.AddSeconds(-percentDecrease / 100 * GetCooldownLeft());
    }
}

void ActivatedAbility::IncreaseDuration(float percent1to100) {
    activeDurationTimer += percent1to100 / 100 * GetActiveDurationTime();
}

SkillTreeNode* ActivatedAbility::GetNode(AbilityId id) const {
    return _hero ? _hero->data->skillTree().GetFirstNodeForSkill(id) : nullptr;
}

float ActivatedAbility::NodeValue(AbilityId id) const {
    const SkillTreeNode* node = GetNode(id);
    return node ? node->GetCurrentValue() : 0;
}

float ActivatedAbility::NodeSecondaryValue(AbilityId id) const {
    const SkillTreeNode* node = GetNode(id);
    return node ? node->GetCurrentSecondaryValue() : 0;
}

float ActivatedAbility::NodeChance(AbilityId id) const {
    const SkillTreeNode* node = GetNode(id);
    return node ? node->GetCurrentChance() : 0;
}

float ActivatedAbility::NodeDuration(AbilityId id) const {
    const SkillTreeNode* node = GetNode(id);
    return node ? node->GetCurrentDuration() : 0;
}

float ActivatedAbility::Total(AbilityId mechanic) const {
    return SkillsManager::GetTotalSkillValue(_hero.get(), mechanic).ToFloat_Unsafe();
}

bool ActivatedAbility::CheckIfDoubleFireAbility() const {
    return Random::Value() <= Total(AbilityId::HeroAbilityDoubleFire) / 100 && !isInstantAbility;
}

GVNumber ActivatedAbility::GetBaseAbilityDamage(const Zombie* target) const {
    return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(_hero->rangedWeapon->GetDamage(target), _hero.get(),
                                                               AbilityId::AbilityDamage, target);
}

float ActivatedAbility::GetPatternedZombieEntryPositionOnX(int zombieIndex) {
    constexpr std::array thresholdLUT{0.95f, 0.55f, 0.85f, 0.65f, 0.75f};
    return LevelManager::instance()->minPositionForTarget * thresholdLUT[zombieIndex % thresholdLUT.size()];
}

Ref<ParticleSystem> ActivatedAbility::PlayParticlesInstant(GameObject* g, Vec3 pos, float localScaleOverride) {
    const Ref<GameObject> effect = pooledObjects.Take(g);
    BackgroundChooser::TempAttach(effect);
    effect->transform().SetPosition(pos);
    if (localScaleOverride != 1) effect->transform().SetLocalScale(Vec3(localScaleOverride));
    return PlayPooledParticles(*effect);
}

Ref<GameObject> ActivatedAbility::Spawn(const GameObject& source, Vec3 position) {
    spawnedObjects.RemoveIf([](const Ref<GameObject>& spawned) { return !spawned; });
    return spawnedObjects.emplace_back(Instantiate(source, position));
}
