#pragma once

#include "engine/scene/Component.h"

class Image;

// The animated glow behind a map icon, in the colour of its game mode.
class MapIconEffect : public Component {
public:
    // Each image keeps its own alpha.
    void SetColor(Color color);
    void SetAnimationInReverse();

    FIELDS(imageList)

private:
    List<Ref<Image>> imageList;
};
