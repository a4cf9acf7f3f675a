#pragma once

#include "engine/scene/Component.h"

// Turns its object by a tenth of `speed` degrees in every frame.
class Rotate : public Component {
public:
    FIELDS(speed)

private:
    void OnUpdate() override { transform().Rotate({0, 0, speed / 10}); }

    float speed = 10;
};

// Marks an object that only a clip moves.
class AnimationItem : public Component {};
