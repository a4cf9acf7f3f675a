#pragma once

#include <memory>

#include "engine/time/DateTime.h"
#include "missions/model/BaseMission.h"

class Reward;
struct MiningMissionEntry;
namespace TowerEvent {
class Graph;
}

ENUM(MiningMissionState, Invalid, CanStart, Ongoing, WaitingToCollect, Recharging);

// A timed expedition: heroes are sent away for some hours, and come back with one reward and the chance of a second.
// By its game mode it is a mine on the map, a barrier in a tower or a supply run in a raid.
class MiningMission : public BaseMission {
public:
    static std::shared_ptr<MiningMission> FromCsv(const MiningMissionEntry& entry);

    // The rules shorten a supply run.
    TimeSpan Duration() const;
    // Negative once it is over.
    TimeSpan ComputeTimeLeft() const;
    float ComputeNormalizedProgres() const;
    TimeSpan GetTimeUntilRefresh() const;

    bool IsLocked() const { return locked; }
    bool IsFinished() const { return started && ComputeTimeLeft() <= TimeSpan::Zero(); }
    bool IsWaitingForCollect() const { return IsFinished() && !isCollected; }
    // Whether what waits now did so by then, as what it belongs to may have ended while the player was away.
    bool WaitedBy(DateTime end) const { return IsWaitingForCollect() && startTime + Duration() <= end; }
    bool IsRecharching() const { return isCollected && GetTimeUntilRefresh() > TimeSpan::Zero(); }
    bool IsOngoing() const { return started && !IsFinished() && !IsRecharching(); }
    bool CanStart() const { return !IsOngoing() && !IsWaitingForCollect() && !IsRecharching(); }
    bool CanRefresh() const;
    MiningMissionState GetMissionState() const;

    void Start();
    // Makes it available again.
    void Refresh();
    // Finishing costs sugarloaves, and does nothing without enough of them; a skip of some seconds is free.
    void SkipTime(bool finishMission, double secondsToSkip = 0, int multiplicator = 1);

    // In percent.
    float GetActualSecondRewardChance(const List<std::string>& heroes) const;
    float GetActualSecondRewardChance() const { return GetActualSecondRewardChance(heroesInMission); }
    // Rolls once in a run.
    void ChooseSecondReward();
    // Null when the rules add nothing.
    std::shared_ptr<Reward> GetBonusRewardFromRule(const Reward& reward) const;
    // Grants the rewards, and returns them.
    List<std::shared_ptr<Reward>> ClaimRewards();

    void ReleaseHeroes() { Release(heroesInMission, false); }
    void ResetTowerMission(TowerEvent::Graph* overrideGraph = nullptr);
    void ResetRaidMission();

    std::string missionId;
    // A mission of the story has to be finished first, unless this is "NO".
    std::string missionLocked = kNoPrerequisite;
    bool locked = false;
    bool visible = false;
    int visibilityDepth = 0;

    DateTime startTime;
    DateTime refreshAt;
    DateTime lastSkipTime;
    // In hours: from the start, and from the midnight before the start.
    int timeToLoot = 0;
    int timeToRefresh = 0;

    int numberOfHeroes = 0;
    List<std::string> entryRequirments;
    int minStars = 0;
    int minPower = 0;

    std::string firstRewardID;
    int firstRewardNumber = 0;
    std::shared_ptr<Reward> firstReward;
    std::string secondRewardID;
    int secondRewardNumber = 0;
    std::shared_ptr<Reward> secondReward;
    // In percent. Every hero of at least that power adds the increase.
    float secondRewardChance = 0;
    int secondRewardPowerReq = 0;
    float secondRewardChanceIncrease = 0;

    bool started = false;
    bool isCollected = false;
    bool secondRewardChoosen = false;
    bool secondRewardWin = false;
    bool isSkipped = false;
    List<std::string> heroesInMission;

private:
    friend class MiningManager;
    enum class BarrierEvent { Started, Skipped };

    void ClearOutcome();
    // Does nothing unless it is a barrier of a tower that is running.
    void ReportBarrier(BarrierEvent event) const;
};
