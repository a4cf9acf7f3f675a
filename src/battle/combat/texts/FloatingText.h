#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/tween/Tween.h"

class GVNumber;
class WorldLabel;

// A pooled label over the battle. It swells for a moment while it rises and drifts back, then returns to its pool.
// It stays wholly on the screen, and away from the texts of its kind that came just before it.
class FloatingText : public Component {
public:
    struct Look {
        Color color;
        float scale = 1;
        bool bold = false;
    };

    // Its value must be set first, since the path depends on its width.
    void Init(Vec3 position, Look look);
    void Release();

    FIELDS(animationLength, punchDuration, punch, heightOffset, drift, fanOut)

    // Seconds of the rise.
    float animationLength = 1;

protected:
    void OnCreate() override;

    Ref<WorldLabel> text;

private:
    struct Path {
        Vec3 start;
        Vec3 end;
    };

    // Counts the texts of one kind.
    virtual int NextTurn() = 0;
    Path PathFrom(Vec3 position, float scale);

    // Added to the scale at the height of the swell.
    float punch = 1;
    float punchDuration = 0.5f;
    float heightOffset = 6;
    // It ends `drift` to the right and `heightOffset` up, give or take `fanOut` in each direction.
    float drift = 0;
    Vec2 fanOut;
    Tween sequence;
};

// The number of a hit, or of a score.
class DamageText : public FloatingText {
public:
    void SetValue(const GVNumber& number);

private:
    int NextTurn() override { return ++turns; }

    static inline int turns = 0;
};

// A word about what just happened, such as a dodge, a debuff or a buff.
class CombatFeedbackText : public FloatingText {
public:
    void SetValue(const std::string& value);

private:
    int NextTurn() override { return ++turns; }

    static inline int turns = 0;
};
