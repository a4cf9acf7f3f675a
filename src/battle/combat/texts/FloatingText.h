#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/tween/Tween.h"

class GVNumber;
class WorldLabel;

// A pooled label over the battle. It swells for a moment while it rises and drifts back, then returns to its pool.
class FloatingText : public Component {
public:
    struct Look {
        Color color;
        float scale = 1;
        bool bold = false;
    };

    void Init(Vec3 position, Look look);
    void Release();

    FIELDS(animationLength, punchDuration, punch, heightOffset, fanOut)

    // Seconds of the rise.
    float animationLength = 1;

protected:
    void OnCreate() override;

    Ref<WorldLabel> text;
    // Added to the scale at the height of the swell.
    float punch = 1;

private:
    float punchDuration = 0.5f;
    float heightOffset = 6;
    // How far to either side it may drift, so that a stream of hits on one zombie can be read.
    float fanOut = 0;
    Tween sequence;
};

// The number of a hit, or of a score.
class DamageText : public FloatingText {
public:
    void SetValue(const GVNumber& number);
};

// A word about what just happened, such as a dodge, a debuff or a buff.
class CombatFeedbackText : public FloatingText {
public:
    void SetValue(const std::string& value);
    // The nearest place at which the whole of it can be read, also while it swells.
    Vec3 KeepOnScreen(Vec3 position, float scale) const;
};
