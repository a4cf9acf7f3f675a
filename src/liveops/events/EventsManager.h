#pragma once

#include <memory>
#include <optional>
#include <string>

#include "liveops/events/EventSave.h"
#include "liveops/events/TaskRules.h"

class GameStateManager;
class Mission;

namespace Gravewild::Events {

// The hub of live events. It builds their definitions from the server's content, keeps a save for each, decides at
// every refresh which of them run, and feeds their tasks. Loading the game's save starts it afresh.
class EventsManager {
public:
    // By id, in the order of the server's content.
    using EventTable = OrderedMap<std::string, std::shared_ptr<EventModel>>;
    enum class RefreshAllowedState { CanRefresh, NoScheduling, NoValidTime, NoCachedConted };

    EventsManager() = delete;

    // EventsManager.cpp

    static void InitializeMembers();
    static void InitGravewildEventsOffline(const Value& storedMap);
    static void SaveEvents(GameStateManager& gameStateManager);
    static Value GetEventsSaveSnapshot();
    static void MarkAsDirty(const EventSave& eventSave);

    static RefreshAllowedState IsRefreshAllowed();
    // Whether the player has ever been far enough into the first city, and the server has answered.
    static bool AreEventsUnlocked_FtueHack();
    // Does nothing while events are locked, or inside another refresh.
    static void RefreshEvents();
    static void RefreshSomethingToClaimAllActiveEvents();

    // A refresh replaces these, so whoever claims or notifies on the way walks their Values().
    static const EventTable& GetActiveEvents();
    static const EventTable& GetPreviewEvents();
    // These give null when there is none.
    static std::shared_ptr<EventModel> GetEvent(std::string_view eventId);
    static std::shared_ptr<EventSave> GetEventSave(std::string_view eventId);
    static std::shared_ptr<EventSave::TaskProgressSave> GetTaskProgress(const TaskUniqueId& taskUid);

    static bool AreQuestsActive();
    static bool IsTaskActive(ETasks kind);
    static int CountEventsWithSomethingToClaim();
    static List<const Sprite*> GetMapIcons();
    // Empty for an item that belongs to no event.
    static std::string GetEventSpecialItemTooltip(std::string_view itemId);

    // TaskTracking.cpp

    // Applies one happening to every started task of that kind in the active events.
    static void PushSaveForType(ETasks kind, const TaskValues& values = {});
    // Credits what the player owned or had done before a task asked for it.
    static void RetroactiveChecks();
    static void TrackGlobalEvents();
    static void TrackActionPhaseEvents();
    static void StopTrackingActionPhaseEvents();

    static void OnStoryMissionCompletedByUser(const Mission& mission);
    static void OnTobMissionCompletedByUser(const Mission& mission);
    static void OnDailyMissionCompletedByUser(const Mission& mission);
    static void OnMissionCashedIn(const Mission& mission);
    static void OnDailyMissionStarted(const Mission& mission);
    static void OnDailyMissionCompleted(const Mission& mission);
    static void OnDailyMissionTimerExpired(const Mission& mission);
};

}  // namespace Gravewild::Events

using Gravewild::Events::EventsManager;
