#include "engine/ui/widgets/Toggle.h"

REGISTER_COMPONENT(ToggleGroup)
REGISTER_COMPONENT(Toggle)

void Toggle::OnClicked() {
    if (!isOn_ || !group() || group()->allowSwitchOff()) SetOn(!isOn_);
}

void Toggle::Switch(bool on, bool notify) {
    if (on == isOn_) return;
    isOn_ = on;
    ShowState();
    if (on) SwitchOthersOff(notify);
    if (!notify) return;
    onChange(on ? "true" : "false");
    valueChanged(on);
}

void Toggle::SwitchOthersOff(bool notify) {
    const ToggleGroup* own = group();
    if (!own) return;
    for (const Ref<Toggle> other : own->GetComponentsInChildren<Toggle>(true)) {
        if (other && other != this && other->group() == own) other->Switch(false, notify);
    }
}

void Toggle::ShowState() {
    if (whenOn) whenOn->SetActive(isOn_);
    if (whenOff) whenOff->SetActive(!isOn_);
}
