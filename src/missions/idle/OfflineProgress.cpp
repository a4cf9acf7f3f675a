// What a mission gains while the player is away. Nothing runs meanwhile: the waves are replayed afterwards from the
// times in its save, and only ever against the server's clock.

#include "missions/idle/OfflineProgress.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/ZombieNumbers.h"
#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/time/TimerUtility.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidInstance.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "heroes/stats/SkillsManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/idle/OfflineProgressionMenu.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/model/GoldNumbers.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/notifications/LocalNotificationsManager.h"
#include "tutorial/StoryMenu.h"

namespace {

using OfflineOptions = Mission::GetOfflineProgressionOptions;

constexpr float kServerTimePollSeconds = 1;
constexpr double kShortestAbsenceForGoldSeconds = 45;
constexpr double kShortestNotificationDelaySeconds = 60;

bool IsServerTimeValid() {
    return OnlineManager::exists() && OnlineManager::instance()->IsCurrentTimeValid();
}

DateTime EndOfOfflineWindow(const Mission& mission) {
    return mission.offlineTimeStarted().AddHours(GameVars::offlineTimeMaxHours());
}

// From now on, the squad fights by itself.
void BeginAbsence(MissionSave& save) {
    save.closedAt = save.offlineTimeStarted = TimerUtility::CurrentTime();
    save.wavesProgressedOffline = 0;
}

// Keeps time spent in the battle out of an absence that is still to be paid.
void PostponeAbsence(MissionSave& save, double seconds) {
    if (save.closedAt == DateTime::Min()) return;
    save.closedAt = save.closedAt.AddSeconds(seconds);
    save.offlineTimeStarted = save.offlineTimeStarted.AddSeconds(seconds);
}

// The minimum for a mission that is in no event.
DateTime FindEventEnd(const Mission& mission) {
    if (mission.IsEvent()) return TimerUtility::CurrentTime() + mission.GetTimeLeftInEvent();
    if (mission.IsInTower()) return TowersManager::instance()->GetTowerManager(mission.gameMode())->EndDate();
    const auto raid = GuildsRaidsManager::RaidHolding(mission.missionId());
    return raid ? raid->endsAt() : DateTime::Min();
}

// When its squad has to stop.
DateTime EndOfRun(const Mission& mission) {
    return mission.eventEndTime() == DateTime::Min() ? DateTime::Max() : mission.eventEndTime();
}

int WavesWonInRun(const Mission& mission) {
    return (mission.currentLevel() - 1) * mission.waves() + mission.currentWaveForLevel() - 1;
}

struct OfflineRun {
    int waves = 0;
    double seconds = 0;
};

// The waves that the squad wins before the time, the stages or its strength run out.
OfflineRun ReplayWaves(Mission& mission, double windowSeconds) {
    const GVNumber damage = MissionManager::instance()->GetHeroesDamageOffline(mission);
    OfflineRun run;
    DateTime time = mission.closedAt();
    int waveOfStage = mission.currentWaveForLevel();

    for (int stage = mission.currentLevel(); stage <= mission.nbLevels(); ++stage, waveOfStage = 1) {
        if (damage < ZombieNumbers::instance()->GetZombiesHealth(WaveType::Standard, &mission, stage)) break;
        do {
            const float pace = OfflineProgressionManager::GetOfflinePaceForTimestamp(time, mission);
            if (windowSeconds - run.seconds <= pace) return run;
            run.seconds += pace;
            time = time.AddSeconds(pace);
            ++run.waves;
        } while (++waveOfStage <= mission.waves());
    }
    return run;
}

}  // namespace

Mission::OfflineProgressionInfo Mission::GetOfflineProgression(GetOfflineProgressionOptions options) {
    // While the game scene is still loading zombies have no health, and any squad would win.
    if (!IsServerTimeValid() || !LevelManager::exists()) return {.levelReached = currentLevel()};

    const bool apply = options == OfflineOptions::CurrentProgress;
    const TimeSpan window =
        apply ? MissionManager::instance()->GetOfflineTimePassed(*this, false) : EndOfOfflineWindow(*this) - closedAt();
    const OfflineRun run = ReplayWaves(*this, window.totalSeconds());
    const int wavesWon = WavesWonInRun(*this);

    OfflineProgressionInfo info{
        .levelCount = (wavesWon + run.waves) / waves() - (wavesWon - wavesProgressedOffline()) / waves(),
        .offlineTimeLeft = run.seconds,
        .offlinePace = OfflineProgressionManager::GetOfflinePaceForTimestamp(closedAt(), *this)};
    if (!apply) {
        info.levelReached = (wavesWon + run.waves) / waves() + 1;
        info.waveCount = run.waves;
        return info;
    }

    for (int wave = 0; wave < run.waves; ++wave) AdvanceOneWave();
    save->wavesProgressedOffline += run.waves;
    save->currentLevel = std::min(currentLevel(), nbLevels() + 1);
    // The time of the unfinished wave is left for the next call.
    save->closedAt = closedAt().AddSeconds(run.seconds);
    info.levelReached = currentLevel();
    info.waveCount = wavesProgressedOffline();
    return info;
}

void Mission::AdvanceOneWave() {
    save->hasALoopingWave = false;
    ++save->currentWave;
    if (++save->currentWaveForLevel <= waves()) return;
    SetCurrentLevel(currentLevel() + 1);
    save->currentWaveForLevel = 1;
}

void NoteEventEnd(Mission& mission) {
    mission.SetEventEndTime(FindEventEnd(mission));
}

void CreditAbsence(Mission& mission) {
    // A squad on the screen has had its share, unless the player is only just back.
    const bool isOnScreen = MissionManager::CurrentMission() == &mission;
    if (isOnScreen && !MissionManager::instance()->IsAbsenceUnpaid()) return;
    mission.GetOfflineProgression(OfflineOptions::CurrentProgress);
}

void MissionManager::SaveMissionClosedTime() {
    const bool isTimeKnown = IsServerTimeValid();
    // Nothing could date the absence from a battle that was both begun and left during an outage.
    for (const auto& [id, mission] : missions) {
        const bool isUndated = mission->started() && !mission->finished() && mission->closedAt() == DateTime::Min();
        if (isTimeKnown && isUndated && mission != currentMission) BeginAbsence(*mission->save);
    }
    if (!currentMission || !LevelManager::instance()->IsMissionOngoing() || IsAbsenceUnpaid()) return;
    SaveMissionCurrentOfflineAcceleration();
    if (isTimeKnown) BeginAbsence(*currentMission->save);
}

void MissionManager::SaveMissionCurrentOfflineAcceleration() {
    if (!currentMission || Party().empty()) return;
    GVNumber seconds;
    for (const Ref<Hero>& hero : Party())
        seconds += SkillsManager::GetSkillTreeAndBuffsValue(hero, AbilityId::OfflineProgressionReduction);
    currentMission->save->offlineAccelerationSeconds = seconds.ToFloat_Unsafe();
}

TimeSpan MissionManager::GetOfflineTimePassed(const Mission& mission, bool real) const {
    if (mission.closedAt() == DateTime::Min() || !IsServerTimeValid()) return TimeSpan::Zero();
    const DateTime until = std::min({TimerUtility::CurrentTime(), EndOfOfflineWindow(mission), EndOfRun(mission)});
    return until - (real ? mission.offlineTimeStarted() : mission.closedAt());
}

GVNumber MissionManager::GetHeroesDamageOffline(const Mission& mission) const {
    const HeroGameModeHelper::Scope mainGame(HeroGameModeEnum::eMain);
    GVNumber damage;
    for (const std::string& heroId : mission.heroesInMission()) {
        if (const HeroData* hero = HeroesManager::FindHero(heroId)) damage += hero->currentDPS();
    }
    return damage * GameVars::offlineZombiePacing();
}

int MissionManager::GetMaxLevelCountOffline(Mission& mission) const {
    return mission.GetOfflineProgression(OfflineOptions::MaximumAchievable).levelCount;
}

GVNumber MissionManager::CalculateOfflineGoldForCurrentMission(double totSeconds) const {
    if (!currentMission) return GVNumber::Zero;
    const float step = GameVars::offlineGoldTimeStep();
    const float cap = GameVars::offlineMaxGoldMultiplier();
    const float uncapped =
        step > 0 ? GameVars::offlineGoldMultiplier() * static_cast<float>(Math::TruncateToInt(totSeconds / step)) : cap;
    // Unlike std::min, this gives the cap for a factor that is not a number.
    const float factor = std::fmin(uncapped, cap);
    const GVNumber bonus =
        SkillsManager::GetTotalSkillValue(AbilityId::OfflineGoldMultiplier, nullptr, currentMission->gameMode());
    return GoldNumbers::instance()->GetGoldForWave() * factor * (GVNumber(1) + bonus / GVNumber(100));
}

void MissionManager::UpdateForOfflineTime(int) {
    offlineRoutine.Stop();
    offlineRoutine = StartRoutine(ApplyOfflineTime());
}

Routine MissionManager::ApplyOfflineTime() {
    if (!currentMission || IsFTUEMissionActive() || currentMission->gameMode() == GameMode::Crux) co_return;
    co_await EndOfFrame();
    const std::shared_ptr<Mission> mission = currentMission;
    const auto isOnScreen = [&] {
        return mission && mission == currentMission && LevelManager::instance()->IsMissionOngoing();
    };
    // However long an outage lasts: leaving the battle after it would mark a new absence over the unpaid one.
    while (isOnScreen() && (!IsServerTimeValid() || PrestigeManager::IsCashingIn())) {
        co_await RealSeconds(kServerTimePollSeconds);
        if (isOnScreen()) PostponeAbsence(*mission->save, kServerTimePollSeconds);
    }
    if (!isOnScreen()) co_return;

    const double secondsAway = GetOfflineTimePassed(*mission, true).totalSeconds();
    const auto gained = mission->GetOfflineProgression(OfflineOptions::CurrentProgress);
    const GVNumber gold = CalculateOfflineGoldForCurrentMission(secondsAway);
    const bool goesOn = mission->currentLevel() <= mission->nbLevels();
    if (goesOn && gold > GVNumber::Zero && secondsAway > kShortestAbsenceForGoldSeconds)
        OfflineProgressionMenu::instance()->ShowMenu(gained.levelCount, gold);
    if (gained.waveCount > 0) ResumeAfterOfflineWaves(*mission);
}

void MissionManager::ResumeAfterOfflineWaves(Mission& mission) {
    GlobalCallbacks::OnOfflineMissionProgressed.NotifyAction(&mission);
    NotificationCenter::PostNotification("RefreshBreadcrumbs");
    StopGame();
    if (mission.currentLevel() > mission.nbLevels()) {
        if (StoryMenu::instance()->IsContentActive()) StoryMenu::instance()->FinishStory();
        CheckMissionEnd();
        return;
    }
    mission.save->wavesProgressedOffline = 0;
    const Ref<LevelManager> battle = LevelManager::instance();
    battle->StartRoutine(battle->BeginNextWave());
}

void MissionManager::OnLocalNotificationsWillScheduleCB() {
    for (const auto& [id, mission] : missions) {
        if (!(mission->started() || mission->finished()) || mission->heroesInMission().empty()) continue;
        const auto full = mission->GetOfflineProgression(OfflineOptions::MaximumAchievable);
        const auto now = mission->GetOfflineProgression(OfflineOptions::CurrentProgress);
        const double delay = full.offlineTimeLeft - now.offlineTimeLeft;
        const TimeSpan left = EndOfRun(*mission) - TimerUtility::CurrentTime();
        if (delay <= kShortestNotificationDelaySeconds || delay > left.totalSeconds()) continue;

        const bool blocked = full.levelReached <= mission->nbLevels();
        LocalNotificationsManager::ScheduleLocalNotificationWithDelay(
            blocked ? mission->NotificationBlockedTitle() : mission->NotificationSuccessTitle(),
            blocked ? mission->NotificationBlockedDescription() : mission->NotificationSuccessDescription(),
            Math::TruncateToInt(delay), NotificationGroup::Missions);
    }
}
