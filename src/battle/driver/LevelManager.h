#pragma once

#include <memory>
#include <optional>
#include <string>

#include "battle/driver/WaveType.h"
#include "core/numbers/GVNumber.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/base/Random.h"
#include "engine/time/DateTime.h"

class Hero;
class Mission;
class RuleSet;
class Zombie;
struct Notification;
struct ZombieDef;
struct ZombieWaveTemplate;

// A box whose sides lie along the axes.
struct PlayArea {
    Vec3 min;
    Vec3 max;
};

// The referee of a battle: it opens each wave, notices when it is cleared, moves the mission's counters on, and
// restarts the wave after a wipe. It also answers what others ask about the battlefield.
//
// The ground is the x-z plane. The heroes stand at small x, and the zombies come to them from spawnPoint. The
// generator goes back to randomState at each step of opening a wave, so that a second attempt meets the same wave.
class LevelManager : public LoomSingleton<LevelManager> {
public:
    // Starts the mission, or resumes it if it was started. Throws, and changes nothing, for one that cannot be played.
    void StartMission(std::string missionId);
    void InitZombieSpawnData();
    // What follows the placing of the party in a new mission and in a running one. Rule sets call them too.
    static void BeginAttempt(Mission& mission);
    static void ResumeAttempt();

    // The waves (LevelManagerWaves.cpp). Start BeginNextWave on this component, so that a wipe can stop it.
    Routine BeginNextWave();
    void SpawnWave(WaveType wtype);
    void ZombieDied(Zombie* zombie);
    void EndCurrentWave();
    // Takes the wave off the field without ending it.
    void ResetZombies();

    // The counters of the current mission. Without one they are 1 and cannot be changed.
    int GetCurrentWave() const;
    int GetCurrentLevel() const;
    int GetCurrentWaveForLevel() const;
    bool IsAtFirstWave() const { return GetCurrentLevel() == 1 && GetCurrentWave() == 1; }
    void SetCurrentWave(int wave);
    void SetCurrentLevel(int level);
    void SetCurrentWaveForLevel(int wave);
    void IncrementWave();
    void IncrementLevel();
    void IncrementWaveForLevel();
    void AdvanceToNextWave();
    WaveType GetWaveType() const;
    bool IsBossWave(int wave) const { return bossAtEveryXWave != 0 && wave % bossAtEveryXWave == 0; }
    // Of the current stage and wave.
    bool IsHordeWave() const { return IsHordeLevel(GetCurrentLevel()) && GetCurrentWaveForLevel() == wavesInLevel; }
    bool IsHordeLevel(int level) const { return hordeAtEveryXLevels != 0 && level % hordeAtEveryXLevels == 0; }

    // Zombies that are left standing too long hit harder and harder.
    void UpdateEnrageTimer(float dt);
    void TriggerEnrage();
    void ResetEnrage();
    // The part of the wait for the next step that is left.
    float GetEnrageTimerNormalized() const;

    void SendNodeProgress();
    void StopSendNodeProgress() { canSendNodeProgress = false; }

    // Ends a looping wave and opens the wave that wiped the party (LevelManagerWipe.cpp).
    void BeginFightBoss();
    void BeginFightHorde() { BeginFightBoss(); }
    // Sends the living zombies running past the heroes and off the screen.
    void OverrunParty();
    // From a wipe until the wave opens again.
    bool isRestarting() const { return restart.running(); }

    // Targets (LevelManagerQueries.cpp) are alive and in play; each is null when there is none. No list means the wave.
    Zombie* AcquireTarget(const Hero* hero, const List<Ref<Zombie>>* zombieList = nullptr) const;
    Zombie* AcquireFarthestTarget(const Hero* hero) const;
    Zombie* AcquireStrongestTarget(const Hero* hero) const;
    // With sortAscending the healthiest, or the farthest, comes first. The distance leaves out the lane.
    static constexpr int kAllZombies = -1;
    List<Ref<Zombie>> GetZombies_OrderByHP(int number, bool sortAscending, bool bossesOnly) const;
    List<Ref<Zombie>> GetZombies_OrderByDistance(Vec3 destination, int number, bool sortAscending,
                                                 bool bossesOnly) const;
    Vec3 AcquireTargetForAOE(bool preferZombieTarget, bool preferZombieBosses) const;
    // Whether it touches a zombie that is ahead of it.
    bool CheckIfBlocked(const Zombie* zombie) const;

    // A z within the lanes.
    float GetRandomLane() const;
    Vec3 GetRandomPointInPlayArea() const;
    Vec3 GetRandomPointOutsidePlayArea() const;
    Vec3 ClampPointToPlayArea(Vec3 point) const;
    // The height does not count.
    bool IsInPlayArea(Vec3 point) const;

    // Dead or alive; null when there is no other.
    Hero* GetRandomHeroFromLevel(const Hero* exceptHero = nullptr) const;
    // Whether a battle, and not the map, is on the screen.
    bool IsMissionOngoing() const;
    bool IsCRUXMissionOngoing() const;

    FIELDS(spawnPoint, spawnPointUpOffset, spawnPointDownOffset, timeToSendProgress)

    // The entry column, the height to aim at, and the middle lane.
    Vec3 spawnPoint;
    float spawnPointUpOffset = 0;
    float spawnPointDownOffset = 0;
    // Zombies with a smaller x are in play.
    float minPositionForTarget = 0;
    float minPositionOutsideScreen = 0;
    PlayArea playArea;

    int wavesInLevel = 0;
    // For these two, 0 means never.
    int hordeAtEveryXLevels = 0;
    int bossAtEveryXWave = 0;
    // Null in a story mission.
    Ref<RuleSet> currentGameRules;
    // True until the first wave has opened, and until it has skipped the scenery's scroll.
    bool firstTimeInMission = false;
    bool enteringLevel = false;

    // In the order of spawning. A kill can change the list, and even open the next wave: walk a copy when hitting.
    List<Ref<Zombie>> activeZombies;
    GVNumber zombiesInCurrentWave;
    GVNumber zombiesBeginningWave;
    // The total is 0 between waves.
    GVNumber totalHpInWave;
    GVNumber currentHpInWave;
    bool luckyWave = true;
    // 0.1 makes zombies a tenth faster.
    float globalZombieSpeedModifier = 0;
    // Whether a tap may pick the heroes' target.
    bool directTargetingEnabled = true;

    float enrageTimer = 30;
    GVNumber enrageMultiplier = 1;

    bool canSendNodeProgress = false;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    void SaveForAbsence(bool gameEnds);
    void ReturnFromAbsence();
    void HandleCacheInvalidationEvent(const Notification& note);

    void TakeSchedule(const Mission& mission);
    void OfferInterruptedFight(const Mission& mission);
    void PlaceParty(Mission& mission);
    void OpenBattle(Mission& mission, bool isNewStart);
    void StartNodeProgress();

    bool ShouldScrollScenery() const;
    void AnnounceWave();
    WaveType ChooseWave();
    void EnlistZombie(Zombie* zombie, const ZombieDef& definition, WaveType wtype);
    void CountLivingZombies();
    void RollWaveSkip(const Mission& mission);
    // These three are false once the mission is over.
    bool AdvanceStage(const Mission& mission);
    bool EnterNextLevel(const Mission& mission);
    bool MissionGoesOn(const Mission& mission);
    bool RollStageSkip(const Mission& mission) const;

    void HeroDieListener(const Notification& note);
    Routine RestartFromLastWave(bool isBossWave);
    Routine Restart();
    void RestoreParty();
    static void ShowFightButton(bool isBossWave);
    static void HideFightButtons();

    Random::State randomState;
    std::shared_ptr<const ZombieWaveTemplate> currentTemplate;
    RoutineHandle restart;
    // Seconds of game time between the reports of a raid's progress, and since the last.
    float timeToSendProgress = 100;
    float elapsedTime = 0;
    std::optional<DateTime> timeMinimized;
};
