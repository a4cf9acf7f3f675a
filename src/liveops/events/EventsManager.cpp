/*
 * Holds the definitions and saves of the events and works out which of them are running. Stored
 * maps come in first and stay unread until a refresh is allowed, which takes enough game progress,
 * cached content, a schedule and a valid time. RefreshEvents then rebuilds the definitions if the
 * content changed, binds saves to them, drops expired runs, picks the active and previewed events
 * and starts saves for new ones. These steps share one state object, hub. Saves report themselves
 * dirty, and SaveEvents brings just their maps up to date before storing all the maps.
 */
#include "liveops/events/EventsManager.h"

#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "liveops/events/EventActivation.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/content/ContentRecords.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "telemetry/crash/CrashlyticsManager.h"
#include "tutorial/FTUEManager.h"

namespace Gravewild::Events {

namespace {

// Events open after this wave of the first city's first stage.
constexpr int kLastWaveWithoutEvents = 5;

// Shares ownership of the event, because the tooltip needs its title when it is shown.
struct EventItemStringHolder {
    std::shared_ptr<EventModel> owner;
    ServerString tooltip;
};

struct EventsState {
    EventsManager::EventTable allEvents, activeEvents, previewEvents;
    OrderedMap<std::string, std::shared_ptr<EventSave>> allEventSaves;
    // Also of events that the content no longer has. A save writes into the very map that is kept here.
    OrderedMap<std::string, std::shared_ptr<Value>> existingDiskSaves;
    // By event id.
    OrderedSet<std::string> dirtySaves;
    // The kinds of task in the active events, so that IsTaskActive need not walk them.
    OrderedSet<ETasks> activeTasksCache;
    // By item id.
    OrderedMap<std::string, EventItemStringHolder> specialItemsHolder;
    // True from the start, so the first refresh that is allowed loads the definitions.
    bool contentRefreshNeeded = true;
    bool refreshInProgress = false;
} hub;

// Clears the flag however the refresh ends. Left set after an exception, it would block later
// refreshes.
struct RefreshScope {
    RefreshScope() { hub.refreshInProgress = true; }
    ~RefreshScope() { hub.refreshInProgress = false; }
};

// Null when nothing is cached or the cached content is of another type.
std::shared_ptr<GvOnline::EventsPayload> EventsContent() {
    return std::dynamic_pointer_cast<GvOnline::EventsPayload>(
        OnlineManager::instance()->GetContentCache(ContentKeysEnum::Events));
}

void OnServerContentRefreshed(ContentKeysEnum contentKey) {
    // Only notes the change. The definitions are rebuilt by the next RefreshEvents that gets past
    // its checks.
    if (contentKey == ContentKeysEnum::Events) hub.contentRefreshNeeded = true;
}

// Both tables must let go: with the map left behind, ReadStoredSave would bring the old progress
// back. The id may stay among the dirty ones, which SaveEvents tolerates.
void DropSave(std::string_view eventId) {
    hub.allEventSaves.Remove(eventId);
    hub.existingDiskSaves.Remove(eventId);
}

// A damaged map is dropped, so that its event starts afresh and the others go on.
void ReadStoredSave(const std::shared_ptr<EventModel>& event) {
    const std::shared_ptr<Value> map = hub.existingDiskSaves.ValueOr(event->eventId);
    // No map means the event has not been started; CheckForNewEvents makes its save once it is
    // active.
    if (!map) return;
    try {
        // Deserialize throws before Add is called, so a damaged map leaves no half-read save in
        // the table.
        hub.allEventSaves.Add(event->eventId, EventSave::Deserialize(event, map));
    } catch (const CodecError& error) {
        CrashlyticsManager::LogCustom(fmt::format("The save of {} is damaged: {}", event->eventId, error.what()));
        DropSave(event->eventId);
    }
}

void LoadEventSave(const std::shared_ptr<EventModel>& event) {
    // The stored map is read only when there is no save in memory. After a content change the save
    // in memory may hold progress not yet written to its map, so it is kept and just bound to the
    // new definition.
    if (!hub.allEventSaves.Contains(event->eventId)) ReadStoredSave(event);
    if (const auto save = hub.allEventSaves.ValueOr(event->eventId)) save->Reconcile(event);
}

void LoadAllEvents(const GvOnline::EventsPayload& content) {
    // Only the definitions are cleared. The saves stay, and LoadEventSave joins them to the new
    // ones by id.
    hub.allEvents.clear();
    for (const GvOnline::EventModel& record : content.data) {
        const auto event = EventModel::CreateEventModelFromServerModel(record);
        if (hub.allEvents.Add(record.id, event)) LoadEventSave(event);
    }
}

void ReloadScheduleData(const List<ScheduleInstance>& scheduleInstances) {
    // The tutorial needs its event, whatever the server has planned.
    const bool isTeaching = FTUEManager::instance()->StepOf(FtueType::EventsTutorial) < FTUE_Step::endEventsTutorial;
    for (const auto& [id, event] : hub.allEvents) {
        List<ScheduleInstance> runs;
        for (const ScheduleInstance& run : scheduleInstances) {
            if (run.item_id == id) runs.push_back(run);
        }
        // An event without a run in the list keeps the schedule it has.
        if (!runs.empty()) event->RefreshSchedule(std::move(runs));
        // Must follow RefreshSchedule, so that the server's runs do not replace the tutorial's
        // schedule.
        if (isTeaching && Strings::Contains(id, "_GritUp")) event->scheduleModel.LoadAlwaysActive(id);
    }
}

// True when the save's run is over. A save of run 7 is old once run 8 is active, but while no run
// is active it is kept. A save without a run id is not judged by this comparison.
bool CheckExpiry(EventSave& save, const ScheduleModel& schedule) {
    const bool isOfOldRun =
        schedule.IsActive() && save.InstanceId() >= 1 && save.InstanceId() != schedule.ActiveInstanceId();
    // A save with its own expiry time goes by that first. If the time has not come, the save takes
    // the id of the active run, so that later checks can compare runs.
    if (save.LeanplumExpirationTs() >= 1) {
        if (TimerUtility::CurrentTs() >= save.LeanplumExpirationTs()) return true;
        save.SetInstanceIdToCurrentActive();
    }
    return schedule.HasEndDate() && isOfOldRun;
}

List<std::string> RemoveSavesForExpiredEvents() {
    List<std::string> expired;
    for (const auto& [id, save] : hub.allEventSaves) {
        const auto event = hub.allEvents.ValueOr(id);
        // A save whose event is not in the content is left alone, so its progress is there if the
        // event returns.
        if (event && CheckExpiry(*save, event->scheduleModel)) expired.push_back(id);
    }
    // Dropped in a second loop, since removing entries from the table while walking it would upset
    // the walk.
    for (const std::string& id : expired) DropSave(id);
    return expired;
}

// An item in several events wears the label of the earliest in the list.
void IndexActiveTasks() {
    hub.activeTasksCache.clear();
    hub.specialItemsHolder.clear();
    // Previewed events are not indexed, so their tasks do not count as active and their items get
    // no label.
    for (const auto& [id, event] : hub.activeEvents) {
        for (const auto& [uid, task] : event->eventTasksDict) {
            hub.activeTasksCache.Add(uid.kind);
            if (!task->featuredItemId.empty())
                hub.specialItemsHolder.Add(task->featuredItemId, {event, task->featuredItemString});
        }
    }
}

void PreloadAssets() {
    for (const auto& [id, event] : hub.activeEvents) event->PreloadAndCacheResources();
    for (const auto& [id, event] : hub.previewEvents) event->PreloadAndCacheResources();
}

void CreateEmptySaveInstance(const std::shared_ptr<EventModel>& event) {
    // The table and the save share this one map, which is how RefreshSaveDictionary reaches what
    // SaveEvents stores. It is empty for now; marking the save dirty gets it filled.
    const auto map = hub.existingDiskSaves[event->eventId] = std::make_shared<Value>(Value::Map());
    const auto save = hub.allEventSaves[event->eventId] = EventSave::CreateEmptySave(event, map);
    EventsManager::MarkAsDirty(*save);
}

List<std::string> CheckForNewEvents() {
    List<std::string> discovered;
    for (const auto& [id, event] : hub.activeEvents) {
        // Having a save is what makes an event known. As expired saves are dropped earlier in the
        // refresh, an event that returns with a new run is discovered again.
        if (hub.allEventSaves.Contains(id)) continue;
        CreateEmptySaveInstance(event);
        AnalyticsManager::instance()->EventDiscovered(*event);
        discovered.push_back(id);
    }
    return discovered;
}

}  // namespace

ON_ENGINE_RESET(EventsManager::InitializeMembers)

void EventsManager::InitializeMembers() {
    hub = {};
}

void EventsManager::InitGravewildEventsOffline(const Value& storedMap) {
    InitializeMembers();
    // Only the raw maps are kept here, as there may be no definitions yet to read them against.
    for (const auto& [id, map] : storedMap.entries())
        hub.existingDiskSaves.Add(id.ToString(), std::make_shared<Value>(map));
    // Unregistered first, so that a second initialisation does not leave the handler registered
    // twice.
    GlobalCallbacks::OnContentRefreshed.Unregister(&OnServerContentRefreshed);
    GlobalCallbacks::OnContentRefreshed.Register(&OnServerContentRefreshed);
    TrackGlobalEvents();
    TrackActionPhaseEvents();
}

void EventsManager::SaveEvents(GameStateManager& gameStateManager) {
    // The set is emptied before the loop, so marks made from here on wait for the next save. An id
    // whose save has since been dropped is skipped.
    for (const std::string& id : std::exchange(hub.dirtySaves, {})) {
        if (const auto save = GetEventSave(id)) save->RefreshSaveDictionary();
    }
    gameStateManager.SaveObject(GetEventsSaveSnapshot(), "EventsSave_v2");
}

Value EventsManager::GetEventsSaveSnapshot() {
    Value snapshot = Value::Map();
    // Goes over the maps and not the saves, so progress in events that the content no longer has
    // is stored again.
    for (const auto& [id, map] : hub.existingDiskSaves) snapshot.Set(id, *map);
    return snapshot;
}

void EventsManager::MarkAsDirty(const EventSave& eventSave) {
    // A set of ids, so many changes to one save lead to one rewrite of its map.
    hub.dirtySaves.Add(eventSave.EventId());
    GameStateManager::Instance()->RequestSave();
}

EventsManager::RefreshAllowedState EventsManager::IsRefreshAllowed() {
    using enum RefreshAllowedState;
    // Must come first, since the checks below use the instance.
    if (!OnlineManager::exists() || !EventsContent()) return NoCachedConted;
    if (!OnlineManager::instance()->GetScheduling()) return NoScheduling;
    return OnlineManager::instance()->IsCurrentTimeValid() ? CanRefresh : NoValidTime;
}

// On the first level, wave 5 keeps the events shut and wave 6 opens them. A finished city, a
// higher level or a stored save is enough as well, but in each case a refresh must also be
// allowed.
bool EventsManager::AreEventsUnlocked_FtueHack() {
    const Mission* city = MissionManager::FindMission(MissionId::Burlington);
    if (!city) return false;
    // Once open they stay so, though a retreat leads back to the first wave.
    const bool isFarEnough = !hub.existingDiskSaves.empty() || city->finished() || city->currentLevel() > 1 ||
                             city->currentWaveForLevel() > kLastWaveWithoutEvents;
    return isFarEnough && IsRefreshAllowed() == RefreshAllowedState::CanRefresh;
}

void EventsManager::RefreshEvents() {
    // Claims and discoveries made during a refresh send notifications, and a listener that asks
    // for another refresh is turned away here instead of changing the tables under the running
    // one.
    if (hub.refreshInProgress || !AreEventsUnlocked_FtueHack()) return;
    const RefreshScope scope;
    // The flag is cleared before loading, so content that arrives meanwhile sets it again and is
    // not missed.
    if (std::exchange(hub.contentRefreshNeeded, false)) LoadAllEvents(*EventsContent());
    const EventActivation activation(hub.allEvents);
    // Must precede the expiry check, which compares the run in each save with the run that is
    // active now.
    ReloadScheduleData(*OnlineManager::instance()->GetScheduling());
    const List<std::string> expired = RemoveSavesForExpiredEvents();
    // The previews are worked out from the fresh active table, so this one has to be filled first.
    hub.activeEvents = activation.GetActiveEventsInternal();
    hub.previewEvents = activation.GetPreviewedEventsInternal(hub.activeEvents);
    IndexActiveTasks();
    PreloadAssets();

    const List<std::string> discovered = CheckForNewEvents();
    // Sent after the tables, the caches and the new saves are in place, so listeners can look up
    // the events they are told about. Expired ids come second and may include an event that was
    // just discovered again in a new run.
    if (!discovered.empty()) GlobalCallbacks::OnEventsDiscovered.NotifyAction(discovered);
    if (!expired.empty()) GlobalCallbacks::OnEventsExpired.NotifyAction(expired);
    // The count depends on the time as well as on progress, so events whose saves were not touched
    // are recounted too.
    RefreshSomethingToClaimAllActiveEvents();
    GameStateManager::Instance()->RequestSave();
}

void EventsManager::RefreshSomethingToClaimAllActiveEvents() {
    for (const auto& [id, event] : hub.activeEvents) {
        if (const auto save = GetEventSave(id)) save->RefreshHasSomethingToClaim();
    }
}

// Gives the table itself and not a copy; the next refresh replaces its content, so do not hold
// iterators across one.
const EventsManager::EventTable& EventsManager::GetActiveEvents() {
    return hub.activeEvents;
}

const EventsManager::EventTable& EventsManager::GetPreviewEvents() {
    return hub.previewEvents;
}

std::shared_ptr<EventModel> EventsManager::GetEvent(std::string_view eventId) {
    return hub.allEvents.ValueOr(eventId);
}

// Null also for an event whose stored map has not been read yet.
std::shared_ptr<EventSave> EventsManager::GetEventSave(std::string_view eventId) {
    return hub.allEventSaves.ValueOr(eventId);
}

std::shared_ptr<EventSave::TaskProgressSave> EventsManager::GetTaskProgress(const TaskUniqueId& taskUid) {
    const auto save = GetEventSave(taskUid.eventId);
    return save ? save->GetTaskProgress(taskUid) : nullptr;
}

bool EventsManager::AreQuestsActive() {
    return std::ranges::any_of(hub.activeEvents, [](const auto& each) { return each.second->IsQuest(); });
}

bool EventsManager::IsTaskActive(ETasks kind) {
    return hub.activeTasksCache.Contains(kind);
}

// Counts events, not claims: one event with three things waiting adds 1.
int EventsManager::CountEventsWithSomethingToClaim() {
    return static_cast<int>(std::ranges::count_if(hub.activeEvents, [](const auto& each) {
        const auto save = GetEventSave(each.first);
        return save && save->HasSomethingToClaim() > 0;
    }));
}

List<const Sprite*> EventsManager::GetMapIcons() {
    List<const Sprite*> icons;
    for (const auto& [id, event] : hub.activeEvents) {
        // Icons that have not loaded yet are left out, so the list can be shorter than the active
        // table.
        if (event->cachedMapIcon) icons.push_back(event->cachedMapIcon);
    }
    return icons;
}

std::string EventsManager::GetEventSpecialItemTooltip(std::string_view itemId) {
    // Only items featured by a task of an active event are found; others give an empty text. The
    // event's title is handed to the tooltip when it is asked for.
    const EventItemStringHolder* holder = hub.specialItemsHolder.Find(itemId);
    return holder ? holder->tooltip.GetString(holder->owner->EventTitleCapsNoColor()) : "";
}

}  // namespace Gravewild::Events
