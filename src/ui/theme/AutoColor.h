#pragma once

#include "engine/scene/Component.h"

class Graphic;
class Image;
class Label;

// Takes a colour from the theme when it is created. Without both names its target keeps its own.
class AutoColor : public Component {
public:
    virtual void ApplyColor() = 0;

    FIELDS(category, color)

protected:
    void Paint(Graphic* target) const;

private:
    void OnCreate() override { ApplyColor(); }

    std::string category;
    std::string color;
};

// Colours an image, by default that of its own object.
class AutoColorImage : public AutoColor {
public:
    void ApplyColor() override;

    DERIVED_FIELDS(AutoColor, target)

private:
    Ref<Image> target;
};

// Colours up to two labels, by default that of its own object.
class AutoColorText : public AutoColor {
public:
    void ApplyColor() override;

    DERIVED_FIELDS(AutoColor, target, targetTMP)

private:
    Ref<Label> target;
    Ref<Label> targetTMP;
};
