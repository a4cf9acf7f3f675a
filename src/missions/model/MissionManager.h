#pragma once

#include <optional>

#include "core/singletons/LoomSingleton.h"
#include "missions/model/Mission.h"

class Hero;
struct GetDailyMissionsResult;
struct MissionDataEntry;

// Owns every mission and the tables that they draw on. It knows which are locked and which the map shows, ends the
// current one, and catches it up with the time that the player was away.
class MissionManager : public LoomSingleton<MissionManager> {
public:
    // Null without one, as while the map shows, and before the manager exists.
    static Mission* CurrentMission() { return exists() ? instance()->currentMission.get() : nullptr; }
    // Null for an unknown id, and before the save has been read.
    static Mission* FindMission(std::string_view missionId);
    static bool GetGameModeFromTag(std::string_view tag) { return TryParseEnum<GameMode>(tag).has_value(); }

    // A faulty mission or mission-curve row is reported and ends its table; any other fault throws.
    void LoadMissions();
    void CreateMissionsFromSaves();
    void UpdateDailyMissionFromServer(const GetDailyMissionsResult* result);

    void RecalculateUnlockedMissions();
    void CheckVisibility(Mission& mission) const;
    // The two rules that missions and mines share. Visibility has no answer when the chain names an unknown mission.
    bool IsLockedBy(std::string_view prerequisiteId) const;
    std::optional<bool> IsInSight(std::string_view prerequisiteId, int visibilityDepth) const;

    void ChangeCurrentMission(std::string_view missionId) { currentMission = missions.At(missionId); }
    void ResetCurrentMission() { currentMission = nullptr; }

    // The prerequisite, or null.
    Mission* GetLockMission(const Mission& mission) const { return FindMission(mission.missionLocked()); }
    Mission* GetLockMission(std::string_view missionId) const;
    bool IsMissionLocked(std::string_view missionId) const;
    bool IsMissionFinished(std::string_view missionId) const;
    bool IsFTUEMissionActive() const;
    bool IsAnyMissionOngoing() const;
    int CountFinishedMissions() const;
    Mission* GetMostAdvancedStoryMission(bool onlyFinished = false) const;
    Mission* GetNextStoryMission(const Mission& mission) const;

    // Ends the current mission if it is past its last stage or out of time. Only a raid node has to wait for that.
    Future<void> CheckMissionEnd();
    void StopGame();

    // Applies the current mission's offline progress and offers its gold, once the server's time is known.
    void UpdateForOfflineTime(int minRelevantTime = 0);
    // Until then the current mission's squad has not been credited with its last absence.
    bool IsAbsenceUnpaid() const { return offlineRoutine.running(); }
    void SaveMissionClosedTime();
    void SaveMissionCurrentOfflineAcceleration();
    // Within the offline window: the whole time away when `real`, and else the part that has not been applied yet.
    TimeSpan GetOfflineTimePassed(const Mission& mission, bool real = false) const;
    GVNumber GetHeroesDamageOffline(const Mission& mission) const;
    int GetMaxLevelCountOffline(Mission& mission) const;
    GVNumber CalculateOfflineGoldForCurrentMission(double totSeconds) const;

    // By curve id.
    OrderedMap<std::string, std::shared_ptr<WaveFormulaData>> diffCurves;
    OrderedMap<std::string, std::shared_ptr<GoldFormulaData>> goldCurves;
    OrderedMap<ZombieTypes, ZombieDefinition> zombieDefinitions;
    // By template id.
    OrderedMap<std::string, std::shared_ptr<ZombieWaveTemplate>> waveTemplates;
    OrderedMap<std::string, std::shared_ptr<ZombieWaveTemplate>> hordeTemplates;
    // By mission id. There are no missions until the save has been read.
    OrderedMap<std::string, std::shared_ptr<MissionModel>> missionModels;
    OrderedMap<std::string, std::shared_ptr<MissionSave>> missionSaves;
    OrderedMap<std::string, std::shared_ptr<Mission>> missions;
    std::shared_ptr<Mission> currentMission;

private:
    struct CurveAssignment {
        MissionModel::CurveSeparators difficulty;
        MissionModel::CurveSeparators gold;
    };
    // By mission id.
    using CurveAssignments = OrderedMap<std::string, CurveAssignment>;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void LoadCurves();
    void LoadZombieDefinitions();
    void LoadWaveTemplates();
    void LoadHordeTemplates();
    static void LoadCurveAssignments(CurveAssignments& assignments);
    void LoadMission(const MissionDataEntry& row, const CurveAssignment* curves);
    Routine CheckBreadcrumbsCollectedInStoryMissions();

    Task<void> EndMissionIfDue();
    Task<bool> ConfirmRaidNode(std::shared_ptr<Mission> mission);
    void EndMission(Mission& mission);
    Routine MissionEndAnimations();

    Routine ApplyOfflineTime();
    void ResumeAfterOfflineWaves(Mission& mission);

    void OnHeroLevelUpCB(Hero* hero);
    void OnHeroUsedAbilityCB(Hero* hero);
    void OnAllHeroesDeadCB(const List<Ref<Hero>>& heroes);
    void OnLocalNotificationsWillScheduleCB();

    // While the server is being asked to confirm a raid node.
    bool taskRun = false;
    RoutineHandle offlineRoutine;
};
