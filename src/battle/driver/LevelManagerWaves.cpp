#include "battle/combat/heroes/Hero.h"
#include "battle/driver/ActionPhaseCallbacks.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/driver/ZombiePool.h"
#include "battle/driver/ZombieWaveManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/scenery/BackgroundChooser.h"
#include "battle/taps/WantedZombiesManager.h"
#include "battle/zombies/Zombie.h"
#include "battle/zombies/states/WalkZombieState.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "engine/base/Strings.h"
#include "heroes/party/Party.h"
#include "heroes/stats/SkillsManager.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/TasksManager.h"
#include "tutorial/hints/TutorialStateMachine.h"

namespace {

// How far back a zombie starts, for each zombie of the wave and each unit of its preference.
constexpr float kWaveDepth = 2;
constexpr float kBaseLuck = 0.5f;

bool RollPercent(const GVNumber& percent) {
    return Random::Value() < percent.ToFloat_Unsafe() / 100;
}

// Whoever set off while still running in from the side would jump into place.
bool IsPartyInPlace() {
    return std::ranges::none_of(
        Party(), [](Hero* hero) { return hero->gameObject().activeSelf() && hero->currentState == hero->startState; });
}

void OfferUpgradeHints() {
    using enum TutorialCondition;
    for (const auto hint : {UpgrHero_ShowHintCondition, UpWeapon_ShowHintCondition, ColBread_ShowHintCondition}) {
        TutorialStateMachine::Instance().CheckCondition(hint);
    }
}

}  // namespace

Routine LevelManager::BeginNextWave() {
    const Mission* mission = MissionManager::CurrentMission();
    const Ref<WantedZombiesManager> wanted = WantedZombiesManager::instance();
    if (mission && IsAtFirstWave() && wanted->MissionHasWantedZombie(mission->missionId())) {
        wanted->ShowWantedPopup();
        co_await Until([wanted] { return wanted->PopupClosed(); });
    }
    if (ShouldScrollScenery()) {
        co_await Until(IsPartyInPlace);
        RewardsManager::instance()->CollectAllCoins();
        co_await BackgroundChooser::instance()->StartAdvanceBackground();
    }

    if (currentGameRules) currentGameRules->StartWave();
    ResetEnrage();
    enteringLevel = false;
    totalHpInWave = 0;
    AnnounceWave();
    SpawnWave(ChooseWave());
    FTUEManager::instance()->WaveStarted();

    co_await EndOfFrame();
    GameTimeManager::RecalculateSpeedMultiplier();
    OfferUpgradeHints();
    firstTimeInMission = false;
}

bool LevelManager::ShouldScrollScenery() const {
    if (enteringLevel || (currentGameRules && currentGameRules->BackgroundStatic())) return false;
    return GetCurrentWaveForLevel() == 1 && std::ranges::none_of(Party(), [](Hero* hero) { return hero->IsDead(); });
}

void LevelManager::AnnounceWave() {
    const Ref<SkillsManager> skills = SkillsManager::instance();
    const Ref<FTUEManager> ftue = FTUEManager::instance();

    Random::state() = randomState;
    skills->CreateBuffsForEvent(BuffEventType::on_wave_start);
    const float luck = SkillsManager::GetTotalSkillValue(AbilityId::TucsonLuck).ToFloat_Unsafe();
    luckyWave = Random::Value() < (luck / 100 + 1) * kBaseLuck;
    if (!firstTimeInMission) skills->CreateTucsonWaveStartBuffs();

    if (IsBossWave(GetCurrentWave())) {
        skills->CreateBuffsForEvent(BuffEventType::on_boss_wave_start);
        ftue->StartRoutine(ftue->BossEntered());
    }
    if (IsHordeWave()) {
        skills->CreateBuffsForEvent(BuffEventType::on_horde_wave_start);
        ftue->HordeEntered();
    }
}

// A horde takes the place of the boss.
WaveType LevelManager::ChooseWave() {
    Random::state() = randomState;
    if (GetWaveType() == WaveType::Standard) return WaveType::Standard;

    const Mission* mission = MissionManager::CurrentMission();
    const bool isHorde = IsHordeWave();
    if (isHorde && mission) currentTemplate = Random::Pick(mission->hordeTemplates());
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_boss_or_horde_wave_start);
    return isHorde ? WaveType::Horde : WaveType::Boss;
}

void LevelManager::SpawnWave(WaveType wtype) {
    if (!currentTemplate) return;
    Random::state() = randomState;
    const std::optional<ZombieWave> wave =
        ZombieWaveManager::instance()->GetZombieWave(*currentTemplate, nullptr, wtype);
    if (!wave) return;

    const int waveSize = wave->zombies.count();
    totalHpInWave = wave->GetTotalHP();
    zombiesBeginningWave = zombiesInCurrentWave = waveSize;
    // Each zombie's draws begin one further on, however many the one before it made.
    Random::State draws = randomState;
    for (const ZombieDef& definition : wave->zombies) {
        Zombie* zombie = ZombiePool::instance()->SpawnZombieFromPool(definition.type);
        const float depth = kWaveDepth * static_cast<float>(waveSize) * definition.spawnPositionPreference;
        zombie->transform().SetPosition(zombie->transform().position() + Vec3(depth, 0, 0));
        draws.Value();
        Random::state() = draws;
        EnlistZombie(zombie, definition, wtype);
        // What a zombie draws as it sets off depends on the heroes, and must not move the next one's lane.
        Random::state() = draws;
    }
}

void LevelManager::EnlistZombie(Zombie* zombie, const ZombieDef& definition, WaveType wtype) {
    zombie->walk->shouldRun = false;
    zombie->ChangeState(*zombie->walk);
    zombie->zombieDamage = definition.damage;
    zombie->hp = definition.hp;
    zombie->Heal();
    zombie->isBoss = definition.isBoss;
    zombie->isInHorde = wtype == WaveType::Horde || wtype == WaveType::HordeAndBoss;
    activeZombies.push_back(zombie);
}

// A zombie that anything has switched off counts as dead.
void LevelManager::CountLivingZombies() {
    currentHpInWave = 0;
    for (int i = activeZombies.count() - 1; activeZombies.HasIndex(i); --i) {
        Zombie* zombie = activeZombies[i];
        if (zombie && zombie->gameObject().activeSelf()) {
            currentHpInWave += zombie->currentHp;
        } else {
            ZombieDied(zombie);
        }
    }
}

void LevelManager::ZombieDied(Zombie* zombie) {
    if (!activeZombies.Remove(zombie)) return;
    zombiesInCurrentWave -= 1;
    NotificationCenter::PostNotification("ZombieDied", "");
    if (zombiesInCurrentWave > GVNumber::Zero || !activeZombies.empty()) return;
    randomState = Random::state();
    EndCurrentWave();
}

void LevelManager::ResetZombies() {
    SkillsManager::instance()->ExpireWaveLongBuffs();
    for (Zombie* zombie : std::exchange(activeZombies, {})) {
        if (!zombie) continue;
        zombie->RemoveRagdoll();
        zombie->gameObject().SetActive(false);
    }
    currentHpInWave = totalHpInWave = 0;
}

void LevelManager::EndCurrentWave() {
    // Held, since the end of the mission may drop it.
    const std::shared_ptr<Mission> mission = MissionManager::instance()->currentMission;
    if (!mission) return;
    SkillsManager::instance()->ExpireWaveLongBuffs();
    if (mission->gameMode() == GameMode::Raid && !canSendNodeProgress) StartNodeProgress();
    ActionPhaseCallbacks::OnWaveDefeated.NotifyAction(GetWaveType());
    GlobalCallbacks::OnActiveMissionProgressed.NotifyAction(mission.get());

    if (!FTUEManager::instance()->blocked && !mission->hasALoopingWave()) {
        IncrementWave();
        IncrementWaveForLevel();
    }
    RollWaveSkip(*mission);
    if (GetCurrentWaveForLevel() > wavesInLevel && !AdvanceStage(*mission)) return;

    currentTemplate = Random::Pick(mission->waveTemplates());
    GameStateManager::Instance()->RequestSave();
    NotificationCenter::PostNotification("WaveStarted", "");
    StartRoutine(BeginNextWave());
}

void LevelManager::RollWaveSkip(const Mission& mission) {
    if (GetCurrentWaveForLevel() >= wavesInLevel || IsBossWave(GetCurrentWave() + 1)) return;
    if (!RollPercent(SkillsManager::GetTotalSkillValue(AbilityId::ChanceSkipWave, nullptr, mission.gameMode()))) return;
    IncrementWave();
    IncrementWaveForLevel();
}

bool LevelManager::AdvanceStage(const Mission& mission) {
    if (!EnterNextLevel(mission)) return false;
    SkillsManager::instance()->CreateBuffsForEvent(BuffEventType::on_level_advanced);
    if (!RollStageSkip(mission)) return true;
    SetCurrentWave(GetCurrentWave() + wavesInLevel);
    return EnterNextLevel(mission);
}

bool LevelManager::EnterNextLevel(const Mission& mission) {
    IncrementLevel();
    SetCurrentWaveForLevel(1);
    if (!MissionGoesOn(mission)) return false;
    NotificationCenter::PostNotification("LevelIncrease", "");
    return true;
}

bool LevelManager::MissionGoesOn(const Mission& mission) {
    if (GetCurrentLevel() <= mission.nbLevels()) return true;
    MissionManager::instance()->CheckMissionEnd();
    StopSendNodeProgress();
    return false;
}

// The rule's secondary value is the last stage that it can skip.
bool LevelManager::RollStageSkip(const Mission& mission) const {
    const int level = GetCurrentLevel();
    if (level >= mission.nbLevels() || IsHordeLevel(level)) return false;
    const GVNumber lastStage = SkillsManager::GetRulesValue({}, AbilityId::ChanceToSkipStage, nullptr, true);
    return GVNumber(level) <= lastStage && RollPercent(SkillsManager::GetRulesValue({}, AbilityId::ChanceToSkipStage));
}

int LevelManager::GetCurrentWave() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentWave() : 1;
}

int LevelManager::GetCurrentLevel() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentLevel() : 1;
}

int LevelManager::GetCurrentWaveForLevel() const {
    const Mission* mission = MissionManager::CurrentMission();
    return mission ? mission->currentWaveForLevel() : 1;
}

void LevelManager::SetCurrentWave(int wave) {
    if (Mission* mission = MissionManager::CurrentMission()) mission->save->currentWave = wave;
}

void LevelManager::SetCurrentLevel(int level) {
    if (Mission* mission = MissionManager::CurrentMission()) mission->SetCurrentLevel(level);
}

void LevelManager::SetCurrentWaveForLevel(int wave) {
    if (Mission* mission = MissionManager::CurrentMission()) mission->save->currentWaveForLevel = wave;
}

void LevelManager::IncrementWave() {
    if (!MissionManager::CurrentMission()) return;
    if (currentGameRules) currentGameRules->IncrementWave();
    SetCurrentWave(GetCurrentWave() + 1);
    TasksManager::Advance("get_past_X_waves");
    FTUEManager::instance()->WaveIncremented();
}

void LevelManager::IncrementLevel() {
    SetCurrentLevel(GetCurrentLevel() + 1);
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::FGOffTut_AugPointExitMapCondition);
}

void LevelManager::IncrementWaveForLevel() {
    SetCurrentWaveForLevel(GetCurrentWaveForLevel() + 1);
}

void LevelManager::AdvanceToNextWave() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission || GetCurrentLevel() > mission->nbLevels()) return;
    IncrementWave();
    IncrementWaveForLevel();
    if (GetCurrentWaveForLevel() <= wavesInLevel) return;
    IncrementLevel();
    SetCurrentWaveForLevel(1);
}

WaveType LevelManager::GetWaveType() const {
    const bool isBoss = IsBossWave(GetCurrentWave());
    if (IsHordeWave()) return isBoss ? WaveType::HordeAndBoss : WaveType::Horde;
    return isBoss ? WaveType::Boss : WaveType::Standard;
}
