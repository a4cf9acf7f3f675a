#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;

// A tab with two looks. The selected one cannot be pressed.
class TabButton : public Component {
public:
    enum class State { Default, Selected };

    void SetState(State state);

    FIELDS(selectedAspect, touchArea, defaultAspect)

    Ref<GameObject> selectedAspect;
    Ref<Button> touchArea;
    Ref<GameObject> defaultAspect;
};

// A tab that shows by its colours whether it is selected.
class TabButtonSelectedState : public Component {
public:
    void SetButtonSelected(bool i_selected);

    FIELDS(backgroundRef, textRef, selectedBkgColor, unselectedBkgColor, selectedTextColor, unselectedTextColor)

private:
    Ref<Image> backgroundRef;
    Ref<Label> textRef;
    Color selectedBkgColor;
    Color unselectedBkgColor = Colors::kGray;
    Color selectedTextColor;
    Color unselectedTextColor = Colors::kGray;
};
