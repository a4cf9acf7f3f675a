#include "ui/menus/MyButton.h"

#include "ui/menus/UserInputManager.h"

REGISTER_COMPONENT(MyButton)

void MyButton::OnPointerClick(const PointerEvent& event) {
    Button::OnPointerClick(event);
    if (AcceptsPress()) UserInputManager::TriggerButtonClickEvent(gameObject());
}

void MyButton::OnPointerDown(const PointerEvent& event) {
    Button::OnPointerDown(event);
    if (AcceptsPress()) UserInputManager::TriggerButtonDownEvent(gameObject());
}

void MyButton::OnPointerUp(const PointerEvent& event) {
    Button::OnPointerUp(event);
    if (AcceptsPress()) UserInputManager::TriggerButtonUpEvent(gameObject());
}

void MyButton::OnPointerExit(const PointerEvent& event) {
    Button::OnPointerExit(event);
    if (AcceptsPress()) UserInputManager::TriggerButtonExitEvent(gameObject());
}
