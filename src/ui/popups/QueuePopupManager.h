#pragma once

#include "core/singletons/LoomSingleton.h"

class QueueInterface;

// Holds announcements back until no popup or screen is open, and shows them one at a time. It looks at its list only
// when something is added or ShowPopup asks, not when something closes.
class QueuePopupManager : public LoomSingleton<QueuePopupManager> {
public:
    // The function shows one popup. Lower priorities come first.
    void AddPopup(Callback _function, int _priority);
    void ShowPopup();

    int PopupsOnScreen() const { return popupsOnScreen; }
    bool DoIHaveInterfaceOnScreen() const;

private:
    struct ActionInfo {
        int priority;
        Callback function;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnPopupOpen() { ++popupsOnScreen; }
    void OnPopupClose();
    void OnInterfaceOpen(QueueInterface* obj) { interfaceInstances[obj] = true; }
    void OnInterfaceClose(QueueInterface* obj);
    Routine ShowNextIfFree();

    int popupsOnScreen = 0;
    // Whether each screen seen so far is open. The keys are only compared, never followed.
    std::unordered_map<const QueueInterface*, bool> interfaceInstances;
    List<ActionInfo> actionList;
};
