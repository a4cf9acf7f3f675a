#pragma once

#include "engine/scene/Component.h"

class Image;

// The map's icon for the goal ahead. It shows what the goal opens, and is marked until the player has looked.
class GoalsButton : public Component {
public:
    void UpdateButton();

    FIELDS(icon, newMark)

private:
    Ref<Image> icon;
    Ref<GameObject> newMark;
};
