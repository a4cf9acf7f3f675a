#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;

// A place in a squad: the hero's portrait and three weapons, which whoever owns the slot fills in.
class NewMissionHeroUI : public Component {
public:
    void ResetAll();
    // Empties the slot, which can still be tapped and stays selected.
    void ResetVisual();

    FIELDS(removeButton, button, selected, head, melee, ranged, special)

    Ref<Button> removeButton, button;
    Ref<Image> selected, head, melee, ranged, special;
};
