/*
 * Tracks the press of a button, tints what is below it and runs its actions on a click. Click goes
 * from the shared event through OnClicked and the template's actions to the listeners; a tap gets
 * there only if AcceptsPress agrees, while a direct call does not ask.
 */
#include "engine/ui/widgets/Button.h"

#include "engine/ui/CanvasGroup.h"

REGISTER_COMPONENT(Button)
REGISTER_ACTIONS(Button, SetInteractable)
ON_ENGINE_RESET([] { Button::anyClicked().Clear(); })

Event<Button&>& Button::anyClicked() {
    static Event<Button&> event;
    return event;
}

void Button::SetInteractable(bool interactable) {
    interactable_ = interactable;
    if (!interactable) SetPressed(false);
}

void Button::Click() {
    anyClicked().ForEach([&](const auto& handler) { Guard([&] { handler(*this); }); });
    Guard([&] { OnClicked(); });
    // An action that rebinds the button must not have its new listeners run in the same click.
    const Event<> current = listeners;
    Guard(onClick);
    current.ForEach([&](const Callback& listener) { Guard(listener); });
}

void Button::Affect(CanvasState& state) const {
    state.tint = state.tint * (!interactable_ ? colors_.disabled : isPressed_ ? colors_.pressed : colors_.normal);
    state.greyscale |= greyWhenDisabled && !interactable_;
}

bool Button::AcceptsPress() const {
    return interactable_ && CanvasGroup::AllowsInteraction(gameObject());
}

void Button::OnPointerClick(const PointerEvent& event) {
    if (AcceptsPress()) Click();
}

void Button::SetPressed(bool pressed) {
    // The face moves by an offset and not to a fixed place, so a repeated call must stop here: a
    // depth of 7 has to be taken and given back exactly once.
    if (pressed == isPressed_) return;
    isPressed_ = pressed;
    if (!face && pressed) {
        if (const Ref<GameObject> child = gameObject().Find("Face")) face = child->rectTransformOrNull();
    }
    if (face) face->SetAnchoredPosition(face->anchoredPosition() + Vec2(0, pressed ? -pressDepth : pressDepth));
}
