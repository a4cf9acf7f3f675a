#pragma once

#include "engine/ui/CanvasElement.h"
#include "engine/ui/events/PointerHandlers.h"

// The tints of a button, which apply to everything on and below its object.
struct ButtonColors {
    Color normal;
    Color pressed{0.88f, 0.88f, 0.88f};
    Color disabled{0.78f, 0.78f, 0.78f};
};

// Acts when it is tapped: within its own rectangle, which needs no graphic, or on anything below it that blocks taps.
class Button : public CanvasElement, public PressHandler {
public:
    // Raised at every click, before the button acts.
    static Event<Button&>& anyClicked();

    bool interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    const ButtonColors& colors() const { return colors_; }
    void SetColors(const ButtonColors& colors) { colors_ = colors; }
    bool isPressed() const { return isPressed_; }
    // Whether whoever plays a sound for each click should leave this button out.
    bool silent() const { return silent_; }

    // Listeners run in order, after the actions that the template bound.
    void AddListener(Callback listener) { listeners.Add(std::move(listener)); }
    void RemoveListener(const Callback& listener) { listeners.Remove(listener); }
    template <class Target, class Function>
    void AddListener(Target target, Function function) {
        listeners.Add(target, std::move(function));
    }
    template <class Target, class Function>
    void RemoveListener(Target target, Function function) {
        listeners.Remove(target, function);
    }
    // Keeps the actions that the template bound.
    void RemoveAllListeners() { listeners.Clear(); }

    // Acts as if tapped, even when it is hidden or not interactable.
    void Click();

    bool blocksTaps() const override { return true; }
    void Affect(CanvasState& state) const override;
    // Its own flag and those of the groups above it.
    bool AcceptsPress() const override;
    void OnPointerDown(const PointerEvent& event) override { SetPressed(AcceptsPress()); }
    void OnPointerEnter(const PointerEvent& event) override { SetPressed(AcceptsPress()); }
    void OnPointerUp(const PointerEvent& event) override { SetPressed(false); }
    void OnPointerExit(const PointerEvent& event) override { SetPressed(false); }
    void OnPointerClick(const PointerEvent& event) override;
    void OnDisable() override { SetPressed(false); }

    FIELDS(onClick, interactable_, face, pressDepth, greyWhenDisabled, silent_, Keyed("normalColor", colors_.normal),
           Keyed("pressedColor", colors_.pressed), Keyed("disabledColor", colors_.disabled))

protected:
    // What a kind of button does by itself, before its actions and listeners.
    virtual void OnClicked() {}

private:
    void SetPressed(bool pressed);

    ActionList onClick;
    Event<> listeners;
    ButtonColors colors_;
    // What sinks onto the lip while pressed. Unless set, the child named "Face".
    Ref<RectTransform> face;
    float pressDepth = 7;
    bool interactable_ = true;
    bool greyWhenDisabled = false;
    bool silent_ = false;
    bool isPressed_ = false;
};
