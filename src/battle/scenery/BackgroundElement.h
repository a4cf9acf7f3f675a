#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Component.h"

class Sprite;
class WorldSkeleton;

// Aids for making scenery. The shipped backgrounds use none of them.

// A part of a background that can vary.
class BackgroundElement : public Component {
public:
    virtual void Apply() {}
    void ApplyInternal() { Apply(); }
};

// Varies every element beneath it.
class BackgroundRoot : public Component {
public:
    void ApplyAllElements();
};

// Gives its object's sprite a random picture, mirroring or colour.
class SpriteVariation : public BackgroundElement {
public:
    void Apply() override;

    FIELDS(randomizeSprite, spriteOptions, randomizeFlipX, randomizeFlipY, randomizeColor, colorOptions,
           preserveLuminance, preserveHue, applyAtRuntime)

private:
    Color Recolor(Color current) const;

    bool randomizeSprite = false;
    List<const Sprite*> spriteOptions;
    bool randomizeFlipX = false;
    bool randomizeFlipY = false;
    // The colour changes only if one of its two qualities is preserved.
    bool randomizeColor = false;
    List<Color> colorOptions;
    bool preserveLuminance = false;
    bool preserveHue = false;
    bool applyAtRuntime = true;
};

// Slides its object along x, and plays the scene's first puppet at the matching pace, to judge a walk by.
class MoveGround : public Component {
public:
    FIELDS(moveSpeed, unitsPerSecond)

private:
    void OnStart() override;
    void OnUpdate() override;

    float moveSpeed = 5;
    float unitsPerSecond = 20;
    Ref<WorldSkeleton> walker;
};

// Tries out loading and unloading a background.
class LoadUnloadBackground : public Component {
public:
    void TestLoadBackground();
    void TestUnloadBackground();
};
