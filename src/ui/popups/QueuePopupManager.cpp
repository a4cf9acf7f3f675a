/*
 * Holds popups back and shows them one at a time, lowest priority number first. AddPopup sorts the
 * list and starts a routine that waits for loading to finish, then shows the front entry if no
 * screen or popup is in the way. What is in the way is learnt from GlobalCallbacks while this
 * component is enabled. A blocked entry stays in the list until a later ShowPopup tries again.
 */
#include "ui/popups/QueuePopupManager.h"

#include "core/events/GlobalCallbacks.h"
#include "state/startup/GameLoadingManager.h"

REGISTER_COMPONENT(QueuePopupManager)

namespace {
constexpr double kQueueCheckDelay = 0.05;
}

// Adding priority 5 and then 1 leaves 1 in front. Each call starts its own routine, and each
// routine shows at most one popup.
void QueuePopupManager::AddPopup(Callback _function, int _priority) {
    actionList.push_back({_priority, std::move(_function)});
    actionList.Sort([](const ActionInfo& a, const ActionInfo& b) { return a.priority < b.priority; });
    ShowPopup();
}

void QueuePopupManager::ShowPopup() {
    StartRoutine(ShowNextIfFree());
}

// Closed screens stay in the map with false, so the values count and not the size.
bool QueuePopupManager::DoIHaveInterfaceOnScreen() const {
    return std::ranges::any_of(interfaceInstances, [](const auto& screen) { return screen.second; });
}

void QueuePopupManager::OnEnable() {
    GlobalCallbacks::OnPopupOpen.Register(this, &QueuePopupManager::OnPopupOpen);
    GlobalCallbacks::OnPopupClosed.Register(this, &QueuePopupManager::OnPopupClose);
    GlobalCallbacks::OnInterfaceOpen.Register(this, &QueuePopupManager::OnInterfaceOpen);
    GlobalCallbacks::OnInterfaceClosed.Register(this, &QueuePopupManager::OnInterfaceClose);
}

// Must mirror OnEnable line by line, or a handler would stay registered on a disabled component.
void QueuePopupManager::OnDisable() {
    GlobalCallbacks::OnPopupOpen.Unregister(this, &QueuePopupManager::OnPopupOpen);
    GlobalCallbacks::OnPopupClosed.Unregister(this, &QueuePopupManager::OnPopupClose);
    GlobalCallbacks::OnInterfaceOpen.Unregister(this, &QueuePopupManager::OnInterfaceOpen);
    GlobalCallbacks::OnInterfaceClosed.Unregister(this, &QueuePopupManager::OnInterfaceClose);
}

// With two popups open, a closing screen sets the count to 0, and their own closings then keep it
// at 0 instead of taking it to -2. A negative count could hide later popups from the test in
// ShowNextIfFree.
void QueuePopupManager::OnPopupClose() {
    // A closing screen zeroes the count, also under popups that are still open.
    popupsOnScreen = std::max(popupsOnScreen - 1, 0);
}

void QueuePopupManager::OnInterfaceClose(QueueInterface* obj) {
    const auto screen = interfaceInstances.find(obj);
    // A screen that never announced its opening must not reset the count.
    if (screen == interfaceInstances.end()) return;
    popupsOnScreen = 0;
    screen->second = false;
}

Routine QueuePopupManager::ShowNextIfFree() {
    // What is shown counts as seen, and the game can still be closed on the loading screen.
    co_await Until([] { return !GameLoadingManager::exists() || GameLoadingManager::instance()->finished(); });
    // The test comes after the delay, so popups queued meanwhile are already sorted in and the
    // most urgent goes first.
    co_await Seconds(kQueueCheckDelay);
    if (actionList.empty() || DoIHaveInterfaceOnScreen() || popupsOnScreen > 0) co_return;
    // Taken out first, because it may queue a more urgent popup.
    const Callback show = actionList.front().function;
    actionList.RemoveAt(0);
    show();
}
