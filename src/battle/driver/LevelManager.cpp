#include "battle/driver/LevelManager.h"

#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/ZombiePool.h"
#include "battle/hud/WaveDisplayMenu.h"
#include "battle/modes/GameModeManager.h"
#include "battle/modes/RuleSet.h"
#include "battle/zombies/Zombie.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/time/TimerUtility.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/party/Party.h"
#include "heroes/stats/SkillsManager.h"
#include "liveops/events/EventsManager.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/idle/OfflineProgress.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"
#include "tutorial/FTUEManager.h"
#include "tutorial/StoryManager.h"
#include "tutorial/StoryMenu.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/sound/SoundManager.h"

REGISTER_COMPONENT(LevelManager)
REGISTER_ACTIONS(LevelManager, BeginFightBoss, BeginFightHorde)

namespace {

// From the entry column to the entry line, and from there back to the edge of the screen.
constexpr float kEntryLineDistance = 10;
constexpr float kScreenEdgeDistance = 5;
constexpr float kPlayAreaLeft = -33;
constexpr float kEnrageTextSeconds = 0.9f;

bool IsFirstMission(const Mission& mission) {
    return mission.missionId() == MissionId::FTUE;
}

Mission& FindPlayableMission(const std::string& missionId) {
    Mission* mission = MissionManager::FindMission(missionId);
    if (!mission) throw GameError(fmt::format("there is no mission '{}'", missionId));
    if (mission->waveTemplates().empty()) throw GameError(fmt::format("mission '{}' has no waves", missionId));
    if (mission->hordeFrequency() != 0 && mission->hordeTemplates().empty()) {
        throw GameError(fmt::format("mission '{}' has horde stages but no hordes", missionId));
    }
    if (!IsFirstMission(*mission) && std::ranges::none_of(mission->heroesInMission(), HeroesManager::FindHero)) {
        throw GameError(fmt::format("mission '{}' has no party", missionId));
    }
    return *mission;
}

bool EnrageIsSuspended() {
    const Mission* mission = MissionManager::CurrentMission();
    if (mission && (IsFirstMission(*mission) || mission->gameMode() == GameMode::Crux)) return true;
    return StoryMenu::exists() && StoryMenu::instance()->IsContentActive();
}

}  // namespace

void LevelManager::OnCreate() {
    LoomSingleton::OnCreate();
    if (const Ref<ZombiePool> pool = ZombiePool::instance()) pool->Populate();
    minPositionForTarget = spawnPoint.x - kEntryLineDistance;
    minPositionOutsideScreen = minPositionForTarget + kScreenEdgeDistance;
    playArea = {{kPlayAreaLeft, 0, spawnPoint.z + spawnPointDownOffset},
                {minPositionOutsideScreen, 1, spawnPoint.z + spawnPointUpOffset}};
    randomState = Random::state();
}

void LevelManager::OnStart() {
    NotificationCenter::AddObserver({this, &LevelManager::HeroDieListener}, "HeroDie");
    NotificationCenter::AddObserver({this, &LevelManager::HandleCacheInvalidationEvent}, "InvalidateCache");
}

void LevelManager::OnUpdate() {
    UpdateEnrageTimer(Time::delta());
    CountLivingZombies();
    if (currentGameRules) currentGameRules->Update();
    if (currentGameRules && currentGameRules->ForceStartWave()) EndCurrentWave();
    if (canSendNodeProgress) SendNodeProgress();
}

void LevelManager::HandleCacheInvalidationEvent(const Notification&) {
    const GVNumber percent =
        SkillsManager::GetTotalSkillValue(AbilityId::ZombieSpeed, nullptr, GameMode::Global, false, true);
    globalZombieSpeedModifier = percent.ToFloat_Unsafe() / 100;
}

void LevelManager::StartMission(std::string missionId) {
    Mission& mission = FindPlayableMission(missionId);
    MissionManager::instance()->ChangeCurrentMission(missionId);
    TakeSchedule(mission);
    OfferInterruptedFight(mission);
    NotificationCenter::PostNotification("LoadBackground", mission.backgroundName());

    const bool isNewStart = !mission.started();
    currentGameRules = GameModeManager::instance()->GetGameRules(mission.gameMode());
    PlaceParty(mission);
    // A rule set begins the attempt itself, as it places the party.
    if (mission.started()) {
        ResumeAttempt();
    } else {
        BeginAttempt(mission);
        if (mission.gameMode() == GameMode::Event) DailyMissionManager::instance()->OnStartMission(mission);
    }

    Random::state() = randomState;
    InitZombieSpawnData();
    GameStateManager::Instance()->RequestSave();
    SoundManager::instance()->PlayMusic(SoundManager::instance()->GetActionMusic());
    NotificationCenter::PostNotification("LevelStarted");
    FTUEManager::instance()->NewMissionStarted();
    TutorialStateMachine::Instance().CheckCondition(TutorialCondition::FGOffTut_AugBeginMissionCondition);
    if (MissionGoesOn(mission)) OpenBattle(mission, isNewStart);
}

void LevelManager::BeginAttempt(Mission& mission) {
    for (Hero* hero : Party()) {
        hero->InitializeHealth();
        hero->data->ResetHeroMissionData();
    }
    mission.save->started = true;
    mission.save->startTime = TimerUtility::CurrentTime();
    ++mission.save->attemptCount;
    mission.ResetMissionProgress();
    NoteEventEnd(mission);
    HeroesManager::instance()->SaveHeroData();
    AnalyticsManager::instance()->SendMissionStartEvent(mission, HeroesManager::instance());
    AnalyticsManager::instance()->UpdateMissionStatus();
}

void LevelManager::ResumeAttempt() {
    NotificationCenter::PostNotification("InvalidateCache");
    MissionManager::instance()->UpdateForOfflineTime();
}

void LevelManager::InitZombieSpawnData() {
    const Mission* mission = MissionManager::CurrentMission();
    if (!mission) return;
    TakeSchedule(*mission);
    WaveDisplayMenu::instance()->StartDisplay();
    currentTemplate = Random::Pick(mission->waveTemplates());
    WaveDisplayMenu::instance()->ResetDisplay();
}

void LevelManager::TakeSchedule(const Mission& mission) {
    wavesInLevel = mission.waves();
    hordeAtEveryXLevels = mission.hordeFrequency();
    bossAtEveryXWave = IsFirstMission(mission) ? GameVars::bossAtEveryXWaveFTUE : wavesInLevel;
}

void LevelManager::OfferInterruptedFight(const Mission& mission) {
    HideFightButtons();
    if (mission.hasALoopingWave()) ShowFightButton(IsBossWave(GetCurrentWave() + 1));
}

void LevelManager::PlaceParty(Mission& mission) {
    if (currentGameRules) {
        const bool startingMission = !mission.started();
        currentGameRules->StartMission();
        currentGameRules->PlaceHeroes(startingMission);
    } else if (IsFirstMission(mission)) {
        HeroesManager::instance()->PlaceFtueHeroes();
    } else {
        HeroesManager::instance()->PlaceHeroes();
    }
}

void LevelManager::OpenBattle(Mission& mission, bool isNewStart) {
    if (isNewStart) {
        for (Hero* hero : Party()) hero->ChangeState(hero->startState);
        if (mission.gameMode() == GameMode::Event) EventsManager::OnDailyMissionStarted(mission);
    }
    firstTimeInMission = true;
    // Also for a wave that the story opens: entering a battle never scrolls the scenery.
    enteringLevel = true;
    if (IsAtFirstWave() && StoryManager::instance()->MissionHasStory(mission.missionId(), "Start")) {
        StoryMenu::instance()->ShowLevelStartedStory();
        return;
    }
    if (!currentGameRules || currentGameRules->AutoStart()) StartRoutine(BeginNextWave());
    if (mission.gameMode() == GameMode::Raid) StartNodeProgress();
}

void LevelManager::UpdateEnrageTimer(float dt) {
    if (EnrageIsSuspended()) {
        enrageTimer = std::numeric_limits<float>::max();
        enrageMultiplier = 1;
        return;
    }
    enrageTimer -= dt;
    if (enrageTimer <= 0) TriggerEnrage();
}

void LevelManager::TriggerEnrage() {
    enrageMultiplier *= GameVars::enrageMultiplier.Value();
    enrageTimer = GameVars::enrageFrequency;
    const std::string text = "x" + enrageMultiplier.ToString();
    for (Zombie* zombie : activeZombies) {
        DamageManager::instance()->ShowCombatFeedback(text, zombie->GetCombatFeedbackTextPosition(0), Colors::kRed,
                                                      false, kEnrageTextSeconds, false, nullptr);
    }
}

void LevelManager::ResetEnrage() {
    enrageTimer = GameVars::GetEnrageTimer();
    enrageMultiplier = 1;
}

float LevelManager::GetEnrageTimerNormalized() const {
    const bool isCalm = enrageMultiplier == GVNumber(1);
    return enrageTimer / (isCalm ? GameVars::GetEnrageTimer() : GameVars::enrageFrequency.Value());
}

void LevelManager::StartNodeProgress() {
    elapsedTime = 0;
    canSendNodeProgress = true;
}

void LevelManager::SendNodeProgress() {
    elapsedTime += Time::delta();
    if (elapsedTime < timeToSendProgress) return;
    elapsedTime = 0;
    StartTask(GuildsRaidsManager::instance()->SendNodeProgress(MissionManager::instance()->currentMission, false));
}

void LevelManager::OnPause(bool paused) {
    if (paused) {
        SaveForAbsence(false);
        timeMinimized = TimerUtility::CurrentTime();
    } else {
        ReturnFromAbsence();
    }
    LocalNotificationsManager::ApplicationPaused(paused);
    OnlineManager::instance()->ApplicationPaused(paused);
}

void LevelManager::OnQuit() {
    MissionManager::instance()->StopGame();
    SaveForAbsence(true);
}

void LevelManager::SaveForAbsence(bool gameEnds) {
    HeroesManager::instance()->SaveHeroData();
    MissionManager::instance()->SaveMissionClosedTime();
    SaveAtOnce(gameEnds);
}

void LevelManager::ReturnFromAbsence() {
    const std::optional<DateTime> since = std::exchange(timeMinimized, std::nullopt);
    if (since && (TimerUtility::CurrentTime() - *since).totalMinutes() > GameVars::maxMinimizeTimeBeforeRestart) {
        SaveAtOnce(true);
        if (!GameStateManager::Instance()->isSaveFailing()) GlobalCallbacks::OnGameRequiresRestart.NotifyAction();
    }
    if (IsMissionOngoing()) MissionManager::instance()->UpdateForOfflineTime();
}
