/*
 * Keeps the progress of one event and turns it into payouts: a complete task adds points to a
 * total, and the total opens tiers whose rewards can then be claimed. A save starts empty or from
 * a stored map, and a stored one must go through Reconcile before its entries are used, because
 * they are looked up in the definition without a null check. Changes stay in the members until
 * RefreshSaveDictionary writes them to the map. The number of things to claim is cached, so code
 * that changes an entry or a restriction has to refresh it.
 */
#include "liveops/events/EventSave.h"

#include "core/time/TimerUtility.h"
#include "liveops/events/EventsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/MsgPackExtensions.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace Gravewild::Events {

namespace {

using MsgPackExtensions::LoadRequired;
using MsgPackExtensions::LoadValueOrDefault;

// Adds in 64 bits and clamps to the range of an int: 2147483600 plus 100 gives 2147483647, where a
// plain sum would overflow and could turn negative, shutting the tiers again.
int AddPoints(int total, int points) {
    return static_cast<int>(std::clamp<int64_t>(int64_t{total} + points, INT32_MIN, INT32_MAX));
}

Value TextOrNull(const std::string& text) {
    return text.empty() ? Value() : Value(text);
}

// "TastkNo" and "CalimedStatus" are spelled as the saves in the field have them.
Value WriteTaskEntry(const EventSave::TaskProgressSave& entry) {
    // The kind is stored by its name, so renaming one makes its old entries unreadable, and
    // Deserialize then skips them.
    return Value::Map({{"EventId", entry.taskId.eventId},
                       {"TaskType", EnumName(entry.taskId.kind)},
                       {"TastkNo", entry.taskId.number},
                       {"ProgressValue1", TextOrNull(entry.ProgressVal1)},
                       {"ProgressValue2", TextOrNull(entry.ProgressVal2)},
                       {"Claimed", entry.Claimed},
                       {"Discovered", entry.uiDiscovered}});
}

// Null for a kind that no longer exists.
std::shared_ptr<EventSave::TaskProgressSave> ReadTaskEntry(const Value& map) {
    const std::optional<ETasks> kind = ParseTaskKind(map.At("TaskType").AsString());
    if (!kind) return nullptr;
    // A map without the "Discovered" key counts as seen, so such a task does not turn up as news.
    // The task's number has no default, as the entry cannot be matched without it.
    return std::make_shared<EventSave::TaskProgressSave>(
        EventSave::TaskProgressSave{{map.At("EventId").AsString(), *kind, LoadRequired<int>(map, "TastkNo")},
                                    map.At("ProgressValue1").ToString(),
                                    map.At("ProgressValue2").ToString(),
                                    map.Get("Claimed", false),
                                    map.Get("Discovered", true)});
}

Value WriteRewardEntry(const EventSave::RewardProgressSave& entry) {
    Value map = Value::Map({{"RewardThreshold", entry.rewardThreshold}, {"CalimedStatus", entry.claimedStatus}});
    // An entry without an id of its own stays that way: the key is left out, ReadRewardEntry gives
    // -1 for it, and it goes on matching by threshold alone.
    if (entry.idNumber >= 1) map.Set("RewardIdNumber", entry.idNumber);
    return map;
}

std::shared_ptr<EventSave::RewardProgressSave> NewRewardEntry(int number, int threshold, bool claimed = false) {
    return std::make_shared<EventSave::RewardProgressSave>(EventSave::RewardProgressSave{number, threshold, claimed});
}

std::shared_ptr<EventSave::RewardProgressSave> ReadRewardEntry(const Value& map) {
    return NewRewardEntry(LoadValueOrDefault(map, "RewardIdNumber", -1), LoadRequired<int>(map, "RewardThreshold"),
                          LoadRequired<bool>(map, "CalimedStatus"));
}

}  // namespace

// Takes the id of the run that is active now, which is right for a new save. Deserialize
// overwrites it with the stored one.
EventSave::EventSave(std::shared_ptr<EventModel> definition, std::shared_ptr<Value> map)
    : eventDescriptorRef(std::move(definition)), eventSaveMessacePackDict(std::move(map)) {
    SetInstanceIdToCurrentActive();
}

std::shared_ptr<EventSave> EventSave::CreateEmptySave(std::shared_ptr<EventModel> definition,
                                                      std::shared_ptr<Value> map) {
    const auto save = std::make_shared<EventSave>(definition, std::move(map));
    save->ValidateSaveForTasks();
    // The tier entries are added directly, since ValidateSaveForRewardTiers would log them as
    // missing ones.
    for (const auto& tier : definition->rewardsDefinitions)
        save->rewardProgresses.push_back(NewRewardEntry(tier->rewardNo, tier->rewardThreshold));
    return save;
}

std::shared_ptr<EventSave::TaskProgressSave> EventSave::CreateEmptyTaskSave(const TaskModel& task) {
    // Only a task that starts late begins as unseen: with delayHours at 24 the flag is false, with
    // 0 it is true.
    return std::make_shared<TaskProgressSave>(
        TaskProgressSave{.taskId = task.UniqueId, .uiDiscovered = !task.requiresUiDiscoverFlag()});
}

std::shared_ptr<EventSave> EventSave::Deserialize(std::shared_ptr<EventModel> definition, std::shared_ptr<Value> map) {
    const auto save = std::make_shared<EventSave>(std::move(definition), map);
    const Value& stored = *map;
    // Replaces the id set by the constructor. The save must keep the run it was made in, or its
    // expiry could not be told by comparing the two.
    save->instanceId = LoadValueOrDefault<int64_t>(stored, "InstanceId", 0);
    // Only a save without a run id has an expiry time of its own. Negative times become 0, which
    // means none.
    if (save->instanceId == 0)
        save->leanplumExpirationTs = std::max<int64_t>(LoadValueOrDefault<int64_t>(stored, "ExpirationTs", 0), 0);
    save->CompletedTs = LoadValueOrDefault<int64_t>(stored, "CompletedTs", -1);
    save->totalProgress = LoadRequired<int>(stored, "TotalProgress");
    save->uiDiscovered = stored.Get("Discovered", false);
    // The two lists may be missing, since RefreshSaveDictionary leaves out empty ones.
    for (const Value& task : stored["TaskProgress"].items()) {
        if (const auto entry = ReadTaskEntry(task)) save->taskProgresses.push_back(entry);
    }
    for (const Value& tier : stored["RewardProgress"].items()) save->rewardProgresses.push_back(ReadRewardEntry(tier));
    // Each owned restriction is a flag under its own name, and a missing flag means not owned.
    for (const RewardRestriction restriction : EnumValues<RewardRestriction>()) {
        if (stored.Get(EnumName(restriction), false)) save->ownedRestrictions.push_back(restriction);
    }
    return save;
}

// The order matters: entries are matched to the new definition first, because the later steps look
// up tasks and tiers through them, and the count comes last, when points and claims have settled.
void EventSave::Reconcile(std::shared_ptr<EventModel> definition) {
    eventDescriptorRef = definition;
    ValidateSaveForTasks();
    // Before the completion check, which takes a tier without an entry for claimed.
    ValidateSaveForRewardTiers();
    RefreshEventCompletedStatus();
    RaisePointsToClaimedTasks();
    // Catches tasks that were complete but unclaimed, for example when the event has since become
    // automatic. The loop runs over the parameter, which keeps the definition alive while claims
    // send notifications.
    for (const auto& [uid, task] : definition->eventTasksDict) ClaimIfAutomatic(*task);
    RefreshHasSomethingToClaim();
}

// Entries of tasks that are gone are removed first, which lets other methods dereference GetTask
// for the remaining ones. Points already earned from a removed task stay in the total.
void EventSave::ValidateSaveForTasks() {
    taskProgresses.RemoveIf([this](const auto& entry) { return !eventDescriptorRef->GetTask(entry->taskId); });
    for (const auto& [uid, task] : eventDescriptorRef->eventTasksDict) {
        if (!GetTaskProgress(uid)) taskProgresses.push_back(CreateEmptyTaskSave(*task));
    }
}

// Rebuilds the list in the order of the tiers. An entry without an id can serve several: {-1, 100}
// is found for tiers 1 and 2 if both have threshold 100, so claiming one claims both. A tier whose
// threshold has changed no longer finds its entry and starts unclaimed.
void EventSave::ValidateSaveForRewardTiers() {
    List<std::shared_ptr<RewardProgressSave>> aligned;
    bool addedAny = false;
    for (const auto& tier : eventDescriptorRef->rewardsDefinitions) {
        const auto entry = GetRewardSave(tier->rewardNo, tier->rewardThreshold);
        aligned.push_back(entry ? entry : NewRewardEntry(tier->rewardNo, tier->rewardThreshold));
        addedAny |= !entry;
    }
    // Replaced only after the loop, because GetRewardSave searches the old list until then.
    rewardProgresses = std::move(aligned);
    if (addedAny) CrashlyticsManager::LogCustom(Format("ValidateSaveForRewardTiers::{0}", EventId()));
}

void EventSave::RefreshSaveDictionary() const {
    // Assigns to the map itself and not to the pointer, so that whoever shares the map sees the
    // new content.
    Value& map = *eventSaveMessacePackDict = Value::Map({{"CompletedTs", CompletedTs},
                                                         {"InstanceId", instanceId},
                                                         {"TotalProgress", totalProgress},
                                                         {"Discovered", uiDiscovered}});
    Value tasks, tiers;
    for (const auto& entry : taskProgresses) tasks.Add(WriteTaskEntry(*entry));
    for (const auto& entry : rewardProgresses) tiers.Add(WriteRewardEntry(*entry));
    if (!tasks.empty()) map.Set("TaskProgress", std::move(tasks));
    if (!tiers.empty()) map.Set("RewardProgress", std::move(tiers));
    for (const RewardRestriction restriction : ownedRestrictions) map.Set(EnumName(restriction), true);
}

void EventSave::SetInstanceIdToCurrentActive() {
    const ScheduleModel& schedule = eventDescriptorRef->scheduleModel;
    // A schedule without run ids leaves the present id as it is.
    if (schedule.HasInstanceId()) instanceId = schedule.ActiveInstanceId();
}

int EventSave::HasSomethingToClaim() const {
    // A completed event shows nothing more to claim unless it is a quest: with two finished tasks
    // left unclaimed, a menu event gives 0 and a quest gives 2.
    return IsCompleted() && !eventDescriptorRef->IsQuest() ? 0 : hasSomethingToClaim;
}

bool EventSave::UserOwnsRestriction(RewardRestriction restriction) const {
    return restriction == RewardRestriction::None || ownedRestrictions.Contains(restriction);
}

bool EventSave::IsClaimed(const RewardModel& tier) const {
    const auto entry = GetRewardSave(tier.rewardNo, tier.rewardThreshold);
    return entry && entry->claimedStatus;
}

// Reaching the threshold is enough: with a threshold of 100, a total of 99 fails and 100 passes. A
// tier without an entry cannot be claimed, as there would be nowhere to note the claim.
bool EventSave::CanClaim(const RewardModel& tier) const {
    if (totalProgress < tier.rewardThreshold || !UserOwnsRestriction(tier.restriction)) return false;
    const auto entry = GetRewardSave(tier.rewardNo, tier.rewardThreshold);
    return entry && !entry->claimedStatus;
}

std::shared_ptr<EventSave::TaskProgressSave> EventSave::GetTaskProgress(const TaskUniqueId& uid) const {
    const int index = taskProgresses.FindIndex([&](const auto& entry) { return entry->taskId == uid; });
    return index < 0 ? nullptr : taskProgresses[index];
}

// The first match in the list wins. Entry {-1, 100} answers for any id at threshold 100, while {2,
// 100} answers only for id 2.
std::shared_ptr<EventSave::RewardProgressSave> EventSave::GetRewardSave(int id, int threshold) const {
    const int index = rewardProgresses.FindIndex([&](const auto& entry) {
        return entry->rewardThreshold == threshold && (entry->idNumber < 1 || entry->idNumber == id);
    });
    return index < 0 ? nullptr : rewardProgresses[index];
}

EventSave::TaskEntries EventSave::GetAllTasksOfType(ETasks kind) const {
    TaskEntries found;
    for (const auto& entry : taskProgresses) {
        if (entry->taskId.kind == kind) found.push_back(entry);
    }
    return found;
}

void EventSave::SetDiscovered() {
    uiDiscovered = true;
    EventsManager::MarkAsDirty(*this);
}

void EventSave::UnlockRestriction(RewardRestriction restriction) {
    // Also stops a second unlock, so the list holds no duplicates and None is not stored.
    if (UserOwnsRestriction(restriction)) return;
    ownedRestrictions.push_back(restriction);
    EventsManager::MarkAsDirty(*this);
    RefreshHasSomethingToClaim();
}

// The new progress must already be in the entry: this only recounts, notifies and perhaps claims.
// It marks the save dirty only by way of an automatic claim.
void EventSave::OnTaskProgressed(const TaskModel& task) {
    const auto entry = GetTaskProgress(task.UniqueId);
    if (!entry || entry->Claimed) return;
    RefreshHasSomethingToClaim();
    GlobalCallbacks::OnTaskProgressed.NotifyAction(task.UniqueId);
    // Comes after the notification, so listeners hear of the progress before the claim. The entry
    // is looked up afresh, since a listener may have changed it.
    ClaimIfAutomatic(task);
}

void EventSave::ClaimIfAutomatic(const TaskModel& task) {
    if (!eventDescriptorRef->autoClaimTasks) return;
    const auto entry = GetTaskProgress(task.UniqueId);
    // A claimed task is still complete and passes this check; OnTaskProgressClaimed turns it away.
    if (entry && entry->IsComplete(task)) OnTaskProgressClaimed(task.UniqueId);
}

void EventSave::OnTaskProgressClaimed(const TaskUniqueId& uid) {
    const auto entry = GetTaskProgress(uid);
    if (!entry || entry->Claimed) return;
    // A shared pointer, so the task outlives any listener that causes its definition to be
    // replaced.
    const std::shared_ptr<TaskModel> task = eventDescriptorRef->eventTasksDict.At(uid);
    totalProgress = AddPoints(totalProgress, task->taskReward);
    // Set before the listeners run, so a nested claim of the same task stops at the check above
    // and its points are added once.
    entry->Claimed = true;
    RefreshHasSomethingToClaim();
    GlobalCallbacks::OnTaskProgressClaimed.NotifyAction(task.get());
    AnalyticsManager::instance()->EventTaskClaimed(*task);
    RaisePointsToClaimedTasks();
    EventsManager::MarkAsDirty(*this);
}

void EventSave::OnTaskDiscovered(TaskProgressSave& entry) {
    entry.uiDiscovered = true;
    EventsManager::MarkAsDirty(*this);
    RefreshHasSomethingToClaim();
}

std::shared_ptr<Reward> EventSave::ClaimReward(RewardModel& tier) {
    if (IsCompleted() || !CanClaim(tier)) return nullptr;
    // Holds the definition, and with it the tier passed by reference, until the last notification
    // is done.
    const std::shared_ptr<EventModel> event = eventDescriptorRef;
    const auto entry = GetRewardSave(tier.rewardNo, tier.rewardThreshold);
    const auto reward = std::make_shared<Reward>(*tier.progressReward);
    // A failed payment leaves the entry untouched, so the tier can be claimed again.
    if (!RewardsManager::instance()->CollectReward(*reward, false, SummonType::Feature_Hero)) return nullptr;

    entry->claimedStatus = true;
    EventsManager::MarkAsDirty(*this);
    AnalyticsManager::instance()->EventRewardClaimed(*event, tier);
    RefreshHasSomethingToClaim();
    GlobalCallbacks::OnEventRewardClaimed.NotifyAction({&tier, event.get()});
    // Runs after the listeners have heard of the claim, so the event's completion is announced
    // after its last reward.
    RefreshEventCompletedStatus();
    return reward;
}

// Counts from scratch. The result also depends on the clock, because an unseen task becomes news
// only once its start time has passed, so it can grow old without any change to the save.
void EventSave::RefreshHasSomethingToClaim() {
    const DateTime now = TimerUtility::CurrentTime();
    hasSomethingToClaim = 0;
    for (const auto& entry : taskProgresses) {
        const TaskModel& task = *eventDescriptorRef->GetTask(entry->taskId);
        const bool isNews = !entry->uiDiscovered && task.startTime < now;
        // A task counts once even if it is both news and complete. One unseen task, one finished
        // task and one open tier make 3.
        if (isNews || (!entry->Claimed && entry->IsComplete(task))) ++hasSomethingToClaim;
    }
    for (const auto& tier : eventDescriptorRef->rewardsDefinitions) hasSomethingToClaim += CanClaim(*tier);
}

void EventSave::RefreshEventCompletedStatus() {
    // The completion time is set once and not moved. The check holds for an empty list too, so an
    // event without tiers is completed the first time it gets here.
    if (IsCompleted() || !std::ranges::all_of(rewardProgresses, &RewardProgressSave::claimedStatus)) return;
    CompletedTs = TimerUtility::CurrentTs();
    // Keeps the definition alive for the listeners, even if one of them leads to this save being
    // rebound or dropped.
    const std::shared_ptr<EventModel> event = eventDescriptorRef;
    GlobalCallbacks::OnEventCompleted.NotifyAction(event.get());
}

// Makes the total at least the sum of what the claimed tasks are worth now. If they are worth 50
// and 30 and the total is 40, it becomes 80; a total of 90 stays, so points are not taken back
// when a task's reward shrinks or the task disappears.
void EventSave::RaisePointsToClaimedTasks() {
    int earned = 0;
    for (const auto& entry : taskProgresses) {
        if (entry->Claimed) earned = AddPoints(earned, eventDescriptorRef->GetTask(entry->taskId)->taskReward);
    }
    totalProgress = std::max(totalProgress, earned);
}

}  // namespace Gravewild::Events
