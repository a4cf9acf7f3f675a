#include "ui/popups/EventListeners.h"

#include "engine/input/Input.h"

REGISTER_COMPONENT(EventListeners)
REGISTER_ACTIONS(EventListeners, PopMenu)

void EventListeners::RegisterBackButtonListener(OnBackButtonPressed i_callback) {
    onBackButtonCB.Add(std::move(i_callback));
}

void EventListeners::RemoveBackButtonListener(const OnBackButtonPressed& i_callback) {
    onBackButtonCB.Remove(i_callback);
}

void EventListeners::PopMenu() {
    OnBackButtonPressed newest;
    onBackButtonCB.ForEach([&](const OnBackButtonPressed& handler) { newest = handler; });
    newest();
}

void EventListeners::OnUpdate() {
    if (Input::backPressed()) PopMenu();
}
