#include "core/singletons/LoomSingleton.h"
#include "liveops/events/EventsManager.h"
#include "missions/model/MissionManager.h"
#include "tutorial/FTUEManager.h"

// Refreshes the events once the server has answered, and every minute from then on.
class EventsManagerBehavior : public Component {
    static constexpr float kRefreshSeconds = 60;

    void OnEnable() override { StartRoutine(RefreshForever()); }
    void OnDisable() override { StopAllRoutines(); }

    Routine RefreshForever() {
        co_await EndOfFrame();
        co_await Until([] {
            return MissionManager::exists() && FTUEManager::exists() &&
                   EventsManager::IsRefreshAllowed() == EventsManager::RefreshAllowedState::CanRefresh;
        });
        Guard(EventsManager::RefreshEvents);
        EventsManager::RetroactiveChecks();
        GlobalCallbacks::OnLoginComplete.NotifyAction();
        while (true) {
            co_await Seconds(kRefreshSeconds);
            Guard(EventsManager::RefreshEvents);
        }
    }
};

// It has no state and no operations.
class SpecialEventsManager : public LoomSingleton<SpecialEventsManager> {};

REGISTER_COMPONENT(EventsManagerBehavior)
REGISTER_COMPONENT(SpecialEventsManager)
