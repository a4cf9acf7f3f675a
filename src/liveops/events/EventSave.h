#pragma once

#include <memory>
#include <string>

#include "liveops/events/EventModel.h"

class Value;

namespace Gravewild::Events {

// The player's progress in one run of one event, and the rules of claiming: a finished task earns points, and points
// earn the tiers' rewards. Its notifications may refresh the events and drop it, so callers hold it by shared pointer.
class EventSave {
public:
    struct TaskProgressSave {
        bool IsComplete(const TaskModel& task) const { return !task.Value1.empty() && ProgressVal1 == task.Value1; }

        TaskUniqueId taskId{};
        // A whole number, or the id that was matched.
        std::string ProgressVal1, ProgressVal2;
        bool Claimed = false;
        bool uiDiscovered = true;
    };

    struct RewardProgressSave {
        // Below 1 it matches every tier of its threshold.
        int idNumber = -1;
        int rewardThreshold = 0;
        bool claimedStatus = false;
    };

    using TaskEntries = List<std::shared_ptr<TaskProgressSave>>;

    // `map` is the event's place in the game's save.
    EventSave(std::shared_ptr<EventModel> definition, std::shared_ptr<Value> map);
    static std::shared_ptr<EventSave> CreateEmptySave(std::shared_ptr<EventModel> definition,
                                                      std::shared_ptr<Value> map);
    static std::shared_ptr<TaskProgressSave> CreateEmptyTaskSave(const TaskModel& task);
    // Only reads, and throws a CodecError for a damaged map. Reconcile comes next.
    static std::shared_ptr<EventSave> Deserialize(std::shared_ptr<EventModel> definition, std::shared_ptr<Value> map);
    // Binds it to the definition, gives it one entry for each task and tier, and settles what follows from those.
    void Reconcile(std::shared_ptr<EventModel> definition);
    void RefreshSaveDictionary() const;
    void SetInstanceIdToCurrentActive();

    const std::shared_ptr<EventModel>& definition() const { return eventDescriptorRef; }
    const std::string& EventId() const { return eventDescriptorRef->eventId; }
    bool IsCompleted() const { return CompletedTs > 0; }
    bool IsDiscovered() const { return IsCompleted() || uiDiscovered; }
    int64_t InstanceId() const { return instanceId; }
    // When a save that is older than the runs' ids ends; 0 for any other.
    int64_t LeanplumExpirationTs() const { return leanplumExpirationTs; }
    int TotalProgress() const { return totalProgress; }
    // The tasks and tiers that wait to be claimed, and the new tasks that wait to be seen.
    int HasSomethingToClaim() const;
    bool UserOwnsRestriction(RewardRestriction restriction) const;
    bool IsClaimed(const RewardModel& tier) const;
    // These give null when there is none.
    std::shared_ptr<TaskProgressSave> GetTaskProgress(const TaskUniqueId& uid) const;
    std::shared_ptr<RewardProgressSave> GetRewardSave(int id, int threshold) const;
    TaskEntries GetAllTasksOfType(ETasks kind) const;

    void SetDiscovered();
    void UnlockRestriction(RewardRestriction restriction);
    void OnTaskProgressed(const TaskModel& task);
    // The caller has seen that the task is complete.
    void OnTaskProgressClaimed(const TaskUniqueId& uid);
    void OnTaskDiscovered(TaskProgressSave& entry);
    // Returns what was paid, or null when the tier cannot be claimed.
    std::shared_ptr<Reward> ClaimReward(RewardModel& tier);
    void RefreshHasSomethingToClaim();

private:
    void ValidateSaveForTasks();
    void ValidateSaveForRewardTiers();
    void RefreshEventCompletedStatus();
    void RaisePointsToClaimedTasks();
    void ClaimIfAutomatic(const TaskModel& task);
    bool CanClaim(const RewardModel& tier) const;

    std::shared_ptr<EventModel> eventDescriptorRef;
    std::shared_ptr<Value> eventSaveMessacePackDict;
    int64_t CompletedTs = -1;
    int64_t leanplumExpirationTs = 0;
    int64_t instanceId = 0;
    int totalProgress = 0;
    bool uiDiscovered = false;
    List<RewardRestriction> ownedRestrictions;
    int hasSomethingToClaim = 0;
    TaskEntries taskProgresses;
    // In the order of the tiers. Two tiers may share an entry.
    List<std::shared_ptr<RewardProgressSave>> rewardProgresses;
};

}  // namespace Gravewild::Events
