/*
 * Finds the two labels of a switch by name and colours them by its state.
 */
#include "ui/widgets/buttons/SwitchLabels.h"

#include "engine/text/Label.h"
#include "engine/ui/widgets/Toggle.h"

void ColorSwitchLabels(const Toggle& toggle, Color holding, Color other) {
    const Ref<GameObject> onText = toggle.gameObject().FindDescendant("OnText");
    // A switch without "OnText" is left alone; one with it must have "OffText" too.
    if (!onText) return;
    onText->GetComponent<Label>()->SetColor(toggle.isOn() ? holding : other);
    toggle.gameObject().FindDescendant("OffText")->GetComponent<Label>()->SetColor(toggle.isOn() ? other : holding);
}
