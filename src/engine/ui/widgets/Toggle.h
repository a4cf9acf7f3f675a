#pragma once

#include "engine/ui/widgets/Button.h"

// Lets only one of the toggles below it be on.
class ToggleGroup : public Component {
public:
    bool allowSwitchOff() const { return allowSwitchOff_; }

    FIELDS(allowSwitchOff_)

private:
    // Whether tapping the toggle that is on leaves none on.
    bool allowSwitchOff_ = false;
};

// A button that is on or off, and shows which by switching two objects.
class Toggle : public Button {
public:
    Event<bool> valueChanged;

    bool isOn() const { return isOn_; }
    void SetOn(bool on) { Switch(on, true); }
    void SetOnSilently(bool on) { Switch(on, false); }

    void OnCreate() override { ShowState(); }

    DERIVED_FIELDS(Button, isOn_, whenOn, whenOff, onChange)

protected:
    void OnClicked() override;

private:
    ToggleGroup* group() const { return FindEnabledUpward<ToggleGroup>(gameObject().parent()); }
    void Switch(bool on, bool notify);
    void SwitchOthersOff(bool notify);
    void ShowState();

    bool isOn_ = false;
    Ref<GameObject> whenOn;
    Ref<GameObject> whenOff;
    ActionList onChange;
};
