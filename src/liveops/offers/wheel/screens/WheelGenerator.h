#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

class Image;
class Label;
class RewardIcon;

namespace Gravewild::Wheel {

class WheelModel;

// One slice of the wheel, with its prize. It fills clockwise from its own top.
class WheelSection : public Component {
public:
    void SetColors(Color innerColor, Color outerColor);

    FIELDS(img, reward, count, contentRoot)

    Ref<Image> img;
    Ref<RewardIcon> reward;
    Ref<Label> count;
    Ref<Transform> contentRoot;
};

// Lays out the face of a wheel: its positions follow each other clockwise from the top.
class WheelGenerator : public Component {
public:
    void GenerateWheel(const WheelModel& model);
    // Equal sections in the colours of the rainbow, to try the look out.
    void TestGeneration();
    void Cleanup();

    FIELDS(sectionTemplate, splitTemplate, sectionParent, splitParent, sectionCount)

private:
    // Both numbers are fractions of a turn.
    WheelSection& AddSection(float start, float fraction, Color color);

    Ref<WheelSection> sectionTemplate;
    Ref<GameObject> splitTemplate;
    Ref<GameObject> sectionParent, splitParent;
    int sectionCount = 8;
};

}  // namespace Gravewild::Wheel
