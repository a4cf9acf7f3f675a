/*
 * Keeps a list of observers for each name and calls them in turn when that name is posted.
 * Deferred removals are queued beside the list and applied at the start of the next post, before
 * anyone is called. A name whose list is then empty loses its entry, and adding an observer
 * creates it anew.
 */
#include "core/events/NotificationCenter.h"

#include "engine/base/Errors.h"
#include "engine/scene/Engine.h"

ON_ENGINE_RESET(NotificationCenter::Reset)

NotificationCenter& NotificationCenter::instance() {
    // Being local, the hub is built on first use, so it is ready even for a call made during
    // static initialization.
    static NotificationCenter center;
    return center;
}

void NotificationCenter::AddObserver(Observer observer, std::string_view name) {
    if (name.empty())
        return Errors::Report("NotificationCenter", "Null name specificed for notification in AddObserver.");
    Observers& observers = instance().notifications[name];
    // A removal still queued would take the observer out again at the next post. Empty delegates
    // are swept from the queue on the way.
    observers.pendingRemovals.RemoveIf([&](const Observer& each) { return !each || each == observer; });
    if (!observers.list.Contains(observer)) observers.list.Add(std::move(observer));
}

void NotificationCenter::RemoveObserver(const Observer& observer, std::string_view name, bool removeImmediate) {
    Observers* observers = instance().notifications.Find(name);
    if (!observers || !observers->list.Contains(observer)) return;
    if (removeImmediate) {
        observers->list.Remove(observer);
    } else {
        observers->pendingRemovals.push_back(observer);
    }
}

void NotificationCenter::PostNotification(std::string_view aName, NotificationSender aSender,
                                          const Notification::Data* aData) {
    PostNotification(Notification{aSender, aName, aData});
}

void NotificationCenter::PostNotification(const Notification& aNotification) {
    if (aNotification.name.empty()) return Errors::Report("NotificationCenter", "Null name sent to PostNotification.");
    Observers* observers = instance().notifications.Find(aNotification.name);
    if (!observers) return;
    for (const Observer& leaving : observers->pendingRemovals) observers->list.Remove(leaving);
    observers->pendingRemovals.clear();
    if (observers->list.empty()) {
        instance().notifications.Remove(aNotification.name);
        return;
    }
    // The guard is around each call, not around the loop, so that one failing observer does not
    // end the delivery.
    observers->list.ForEach(
        [&](const Observer& observer) { Errors::Guard(aNotification.name, [&] { observer(aNotification); }); });
}

void NotificationCenter::Reset() {
    instance().notifications.clear();
}

// Observers with a queued removal still count until their name is posted again.
int NotificationCenter::observerCount() {
    int count = 0;
    for (const auto& [name, observers] : instance().notifications) count += observers.list.count();
    return count;
}
