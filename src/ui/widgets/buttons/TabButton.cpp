/*
 * Switches tabs between their selected and unselected looks, either by turning whole objects on
 * and off or by recolouring one background and text.
 */
#include "ui/widgets/buttons/TabButton.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"

REGISTER_COMPONENT(TabButton)
REGISTER_COMPONENT(TabButtonSelectedState)

void TabButton::SetState(State state) {
    defaultAspect->SetActive(state == State::Default);
    // Goes off with the default look, which is what stops presses on a selected tab.
    touchArea->gameObject().SetActive(state == State::Default);
    selectedAspect->SetActive(state == State::Selected);
}

void TabButtonSelectedState::SetButtonSelected(bool i_selected) {
    backgroundRef->SetColor(i_selected ? selectedBkgColor : unselectedBkgColor);
    textRef->SetColor(i_selected ? selectedTextColor : unselectedTextColor);
}
