#pragma once

#include "engine/ui/widgets/Button.h"

// A button that also announces what happens to it on the button bus, where menus know it by its object's name.
class MyButton : public Button {
public:
    void OnPointerClick(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
};
