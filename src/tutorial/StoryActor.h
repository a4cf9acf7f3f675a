#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

class CanvasSkeleton;
class Graphic;
class HeroSpineData;
class Image;

// One side of the story's stage. A hero stands there as a puppet, and anyone else as the picture of their id.
class StoryActor : public Component {
public:
    void Speak(const std::string& characterId);
    // Steps back into the shade.
    void Listen();
    void Leave();

    FIELDS(puppet, picture, spineData, nameTag)

private:
    void Become(const std::string& characterId);
    void Light(Color color, float scale);

    Ref<CanvasSkeleton> puppet;
    Ref<Image> picture;
    Ref<HeroSpineData> spineData;
    Ref<GameObject> nameTag;

    std::string character;
    Tween step;
};
