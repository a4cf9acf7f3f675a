#pragma once

#include "core/events/GlobalCallbacks.h"
#include "core/singletons/LoomSingleton.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/menus/UserInputManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/QueueInterface.h"

// A screen that can be shown and hidden without knowing which it is.
class IGenericInterface {
public:
    virtual void ShowContent() = 0;
    virtual void HideContent() = 0;
    virtual bool IsContentActive() const = 0;

protected:
    ~IGenericInterface() = default;
};

// The base of a full-screen menu, which exists once and is shown many times. While shown it takes the back key, holds
// queued popups back and hears every MyButton. A menu extends ShowContent and HideContent to switch its content.
template <class T>
class GenericInterfaceController : public LoomSingleton<T>, public IGenericInterface, public QueueInterface {
public:
    void ShowContent() override {
        EnableButtons();
        if (!IsContentActive()) GlobalCallbacks::OnInterfaceOpen.NotifyAction(this);
        EventListeners::instance()->RegisterBackButtonListener(BackHandler());
    }

    void HideContent() override {
        GlobalCallbacks::OnInterfaceClosed.NotifyAction(this);
        DisableButtons();
        if (EventListeners::exists()) EventListeners::instance()->RemoveBackButtonListener(BackHandler());
    }

    bool IsContentActive() const override { return false; }

    virtual void EnableButtons() { SetButtonsEnabled(true); }
    virtual void DisableButtons() { SetButtonsEnabled(false); }

    // These hear every MyButton, whatever its menu: compare the name. No template has one. Buttons call a handler by
    // their onClick instead, so use that for a new screen.
    virtual void PerformClickActions(GameObject& button) {}
    virtual void PerformDownActions(GameObject& button) {}
    virtual void PerformUpActions(GameObject& button) {}
    virtual void PerformExitActions(GameObject& button) {}
    virtual void PerformBackButtonActions() { HideContent(); }

    // May be absent.
    Ref<CanvasGroup> ParentCanvasGroup() const { return this->template GetComponent<CanvasGroup>(); }
    bool buttonsAreEnabled() const { return buttonsAreEnabled_; }

protected:
    void OnDestroy() override { DisableButtons(); }

private:
    using Menu = GenericInterfaceController;

    EventListeners::OnBackButtonPressed BackHandler() { return {this, &Menu::PerformBackButtonActions}; }

    void SetButtonsEnabled(bool enabled) {
        if (std::exchange(buttonsAreEnabled_, enabled) == enabled) return;
        if (const Ref<CanvasGroup> group = ParentCanvasGroup()) group->SetInteractable(enabled);
        const auto listen = [&](Event<GameObject&>& event, void (Menu::*handler)(GameObject&)) {
            enabled ? event.Add(this, handler) : event.Remove(this, handler);
        };
        listen(UserInputManager::onButtonClick, &Menu::PerformClickActions);
        listen(UserInputManager::onButtonDown, &Menu::PerformDownActions);
        listen(UserInputManager::onButtonUp, &Menu::PerformUpActions);
        listen(UserInputManager::onButtonExit, &Menu::PerformExitActions);
    }

    bool buttonsAreEnabled_ = false;
};
