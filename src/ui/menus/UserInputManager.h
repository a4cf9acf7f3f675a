#pragma once

#include "engine/scene/Delegate.h"

class GameObject;

// The button bus: every MyButton announces itself here, and every menu whose buttons are enabled listens.
class UserInputManager {
public:
    static void TriggerButtonClickEvent(GameObject& button) { onButtonClick(button); }
    static void TriggerButtonDownEvent(GameObject& button) { onButtonDown(button); }
    static void TriggerButtonUpEvent(GameObject& button) { onButtonUp(button); }
    static void TriggerButtonExitEvent(GameObject& button) { onButtonExit(button); }

    static inline Event<GameObject&> onButtonClick;
    static inline Event<GameObject&> onButtonDown;
    static inline Event<GameObject&> onButtonUp;
    static inline Event<GameObject&> onButtonExit;
};
