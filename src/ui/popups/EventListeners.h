#pragma once

#include "core/singletons/LoomSingleton.h"

// The back key. Whatever opens registers a handler and removes it when it closes. The key runs only the handler whose
// object is in front of the others on the screen, and of one object's the newest. A hidden object is passed over, and
// one that was destroyed drops out by itself.
class EventListeners : public LoomSingleton<EventListeners> {
public:
    struct OnBackButtonPressed {
        template <class Target, class Method>
        OnBackButtonPressed(Target* target, Method method) : component(target), action(target, method) {}
        // Without an object it lies below all, as the map and the battle do.
        template <std::invocable Function>
        OnBackButtonPressed(Function function) : action(std::move(function)) {}

        Ref<Component> component;
        Callback action;
    };

    // Once more only makes it the newest.
    void RegisterBackButtonListener(OnBackButtonPressed i_callback);
    void RemoveBackButtonListener(const OnBackButtonPressed& i_callback);
    // Does what the back key does.
    void PopMenu();

private:
    void OnStart() override { gameObject().KeepAcrossScenes(); }
    void OnUpdate() override;

    List<OnBackButtonPressed> onBackButtonCB;
};
