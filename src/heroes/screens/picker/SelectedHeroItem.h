#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

class Button;
class HeroData;
class Image;
class Label;

// One slot of a picker's squad. It pulses while it is the next to be filled.
class SelectedHeroItem : public Component {
public:
    // Null empties it.
    void SetHero(HeroData* hero);
    void SetDeselectFunction(Delegate<void(int)> deselect, int index);
    void SelectSlot();
    void DeselectSlot();
    void SetPositionText(std::string_view text);
    // What tapping or holding the portrait does.
    void ShowHeroInventory();
    void DisableShowInventory();

    FIELDS(positionText, heroHead, closeButton, selectedHero)

private:
    void OnDisable() override { pulse.Kill(); }

    Ref<Label> positionText;
    Ref<Image> heroHead;
    Ref<Button> closeButton;
    Ref<Image> selectedHero;

    Ref<HeroData> selectedHeroData;
    Tween pulse;
};
