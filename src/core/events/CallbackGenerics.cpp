/*
 * Keeps one list of the events that have been subscribed to, and empties them all when the engine
 * resets.
 */
#include "core/events/CallbackGenerics.h"

#include "engine/scene/Engine.h"

namespace CallbackGenerics {
namespace {

// Never destroyed: static events leave it as they end, in any order.
List<IRemovableDelegate*>& Subscribed() {
    static auto* delegates = new List<IRemovableDelegate*>();
    return *delegates;
}

}  // namespace

ON_ENGINE_RESET(CallbacksHolder::UnregisterAllDelegates)

void CallbacksHolder::RegisterDelegate(IRemovableDelegate* i_delegate) {
    // An event comes here with every handler it gets, but is listed once.
    if (!Subscribed().Contains(i_delegate)) Subscribed().push_back(i_delegate);
}

void CallbacksHolder::UnregisterDelegate(IRemovableDelegate* i_delegate) {
    Subscribed().Remove(i_delegate);
}

void CallbacksHolder::UnregisterAllDelegates() {
    // The list is swapped for an empty one first, so an event registered during the loop cannot
    // disturb it and stays listed.
    for (IRemovableDelegate* event : std::exchange(Subscribed(), {})) event->UnregisterAll();
}

const List<IRemovableDelegate*>& CallbacksHolder::allDelegates() {
    return Subscribed();
}

}  // namespace CallbackGenerics
