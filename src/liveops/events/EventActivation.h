#pragma once

#include "liveops/events/EventsManager.h"

namespace Gravewild::Events {

// Sorts the events of one refresh into those that run for this player and those that are only shown, locked. It notes
// the completed events as it is made, before the refresh drops the saves of runs that are over.
class EventActivation {
public:
    using EventTable = EventsManager::EventTable;

    explicit EventActivation(const EventTable& allEvents);

    EventTable GetActiveEventsInternal() const;
    EventTable GetPreviewedEventsInternal(const EventTable& activeEvents) const;

private:
    bool MeetsConstraints(const EventModel& event, EventAvailability availability) const;
    bool IsEventActiveByCompletedEventsConstraint(const EventModel& event, EventAvailability availability) const;

    const EventTable& allEvents;
    OrderedSet<std::string> completedEvents;
};

}  // namespace Gravewild::Events
