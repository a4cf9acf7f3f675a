#pragma once

#include "core/singletons/LoomSingleton.h"

// The back-key stack. Whatever opens registers a handler and removes it when it closes; the key runs only the newest.
// A handler whose target has been destroyed drops out by itself.
class EventListeners : public LoomSingleton<EventListeners> {
public:
    using OnBackButtonPressed = Callback;

    void RegisterBackButtonListener(OnBackButtonPressed i_callback);
    // Removes the newest equal handler, wherever it stands.
    void RemoveBackButtonListener(const OnBackButtonPressed& i_callback);
    // Does what the back key does.
    void PopMenu();

private:
    void OnStart() override { gameObject().KeepAcrossScenes(); }
    void OnUpdate() override;

    Event<> onBackButtonCB;
};
