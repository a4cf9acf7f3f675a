#pragma once

#include "core/singletons/LoomSingleton.h"
#include "online/content/DailyMissionModel.h"

class Mission;

// Opens and closes daily missions by the server's schedule. An instance of the schedule names a master mission; the
// missions that share that master form a group of variants, of which the map shows the one that suits the player.
class DailyMissionManager : public LoomSingleton<DailyMissionManager> {
public:
    // Instance ids, by master id.
    using Instances = OrderedMap<std::string, int>;

    static constexpr int kNoInstance = -1;

    static void SetDailyMissions(List<DailyMissionModel> newMissions);
    // Forgets the schedule and the records, which a restart keeps.
    static void ResetSchedule();

    void UpdateDailies();
    void MapProgressionChanged() { UpdateDailies(); }
    void AddDailyMission(std::string_view masterMissionID, std::shared_ptr<Mission> m);
    void OnStartMission(const Mission& miss);
    void CompletedMission(Mission& m);

    // Zero without an active instance.
    TimeSpan GetTimeLeft(std::string_view masterMissionID) const;
    // Empty for a mission that is in no group.
    std::string GetMasterMissionID(const Mission& m) const;
    std::string GetMasterMissionID(std::string_view missID) const;
    int GetInstanceID(std::string_view masterMissionID) const {
        return activeDailies.ValueOr(masterMissionID, kNoInstance);
    }
    static bool IsMissionTooEasy(const Mission& mission);

    static inline Instances dailyMissionsCompleted;
    // Started and not yet completed.
    static inline Instances dailyMissionsStarted;

private:
    void OnStart() override;
    Routine FollowSchedule();

    static Instances OpenInstances();
    void ApplyInstances(Instances newActiveDailies);
    void RefreshDailyMissionAvailability(std::string_view masterMissionID, int instanceID, bool visibility);
    void OnDailyMissionExpired(std::string_view masterMissionID, int instanceID);
    static void OnOldDailyMissionExpired(Mission& m);
    static void ResetDailyMissionClaimed(Mission& m);
    // Settles what was left over from instances that closed while the game was not running.
    void CheckMissions();

    static inline List<DailyMissionModel> allDailyMissions;
    static inline bool serverMissions = false;
    static inline bool shouldCheckMissions = true;

    Instances activeDailies;
    // By master id.
    OrderedMap<std::string, List<std::shared_ptr<Mission>>> missionGroups;
    bool updateInProgress = false;
};
