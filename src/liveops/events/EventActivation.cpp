#include "liveops/events/EventActivation.h"

#include "missions/model/MissionManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"

namespace Gravewild::Events {

namespace {

bool IsEventActiveByMissionConstraints(const EventModel& event, EventAvailability availability) {
    const MissionManager& missions = *MissionManager::instance();
    const std::string& needed =
        availability == EventAvailability::Active ? event.ActiveAfterMission : event.PreviewAfterMission;
    if (!needed.empty() && !missions.IsMissionFinished(needed)) return false;
    // What the player has begun is never taken away for being outdated.
    const auto save = EventsManager::GetEventSave(event.eventId);
    if (save && !save->IsCompleted() && save->TotalProgress() != 0) return true;
    return event.OutdatedAfterMission.empty() || !missions.IsMissionFinished(event.OutdatedAfterMission);
}

bool IsEventActiveByFtueConstraint(const EventModel& event) {
    return static_cast<int>(FTUEManager::instance()->StepOf(FtueType::EventsTutorial)) >= event.ActiveAfterFtueStep;
}

bool HasPoints(const std::shared_ptr<EventModel>& event) {
    const auto save = EventsManager::GetEventSave(event->eventId);
    return save && save->TotalProgress() >= 1;
}

// Of each group, the first event in which the player has points stays, or else the first.
void RestrictEventsByExclusivity(EventsManager::EventTable& activeEvents) {
    for (const std::string_view tag : {kDailyTag, kWeeklyTag}) {
        List<std::shared_ptr<EventModel>> group = activeEvents.Values();
        group.RemoveIf([&](const auto& event) { return event->dependencyTag != tag; });
        const int kept = std::max(group.FindIndex(HasPoints), 0);
        for (int i = 0; i < group.count(); ++i) {
            if (i != kept) activeEvents.Remove(group[i]->eventId);
        }
    }
}

}  // namespace

EventActivation::EventActivation(const EventTable& allEvents) : allEvents(allEvents) {
    for (const auto& [id, event] : allEvents) {
        const auto save = EventsManager::GetEventSave(id);
        if (save && save->IsCompleted()) completedEvents.Add(id);
    }
}

EventActivation::EventTable EventActivation::GetActiveEventsInternal() const {
    EventTable active;
    for (const auto& [id, event] : allEvents) {
        const bool isInTestGroup = event->testCategory == 0 || event->testCategory == GameVars::eventsTestCategory;
        if (isInTestGroup && MeetsConstraints(*event, EventAvailability::Active)) active.Add(id, event);
    }
    RestrictEventsByExclusivity(active);
    return active;
}

EventActivation::EventTable EventActivation::GetPreviewedEventsInternal(const EventTable& activeEvents) const {
    EventTable previewed;
    for (const auto& [id, event] : allEvents) {
        if (!activeEvents.Contains(id) && MeetsConstraints(*event, EventAvailability::Preview))
            previewed.Add(id, event);
    }
    return previewed;
}

bool EventActivation::MeetsConstraints(const EventModel& event, EventAvailability availability) const {
    return event.scheduleModel.IsActive() && event.GameVersionSupported() &&
           IsEventActiveByCompletedEventsConstraint(event, availability) &&
           IsEventActiveByMissionConstraints(event, availability) && IsEventActiveByFtueConstraint(event);
}

bool EventActivation::IsEventActiveByCompletedEventsConstraint(const EventModel& event,
                                                               EventAvailability availability) const {
    const std::string& needed =
        availability == EventAvailability::Active ? event.ActiveAfterEvent : event.PreviewAfterEvent;
    return needed.empty() || completedEvents.Contains(needed);
}

}  // namespace Gravewild::Events
