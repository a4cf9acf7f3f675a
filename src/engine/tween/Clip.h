#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class Sprite;

// Written "0.5 #ff8000".
struct ColorKey {
    float time = 0;
    Color color;
};
void ParseText(std::string_view text, ColorKey& out);

// Written "0.5 mine_lit".
struct SpriteKey {
    float time = 0;
    const Sprite* sprite = nullptr;
};
void ParseText(std::string_view text, SpriteKey& out);

// What a clip does to one object, as curves over seconds. A property without keys is left alone.
class ClipTrack {
public:
    // `self` stands in where the track names no target.
    void Apply(GameObject& self, float time) const;
    float EndTime() const;

    FIELDS(target, x, y, z, scale, scaleX, scaleY, angle, angleX, angleY, alpha, fill, active, color, sprite)

private:
    void ApplyPosition(GameObject& object, float time) const;
    void ApplyScaleAndRotation(Transform& transform, float time) const;
    void ApplyLook(GameObject& object, float time) const;
    Color ColorAt(float time) const;

    Ref<GameObject> target;
    // The local position, or the anchored position of a rectangle.
    Curve x, y, z;
    Curve scale, scaleX, scaleY;
    // `angle` turns about z.
    Curve angle, angleX, angleY;
    Curve alpha;
    Curve fill;
    // Holds the value of each key until the next; 0 hides the object.
    Curve active;
    List<ColorKey> color;
    List<SpriteKey> sprite;
};

// One named state of an Animator.
struct Clip {
    struct Moment {
        FIELDS(time, call)

        float time = 0;
        ActionList call;
    };

    // `length`, or where that is 0 the time of the last key or moment.
    float Duration() const;

    FIELDS(name, length, loop, next, tracks, moments)

    std::string name;
    float length = 0;
    bool loop = false;
    // The clip that follows when this one ends.
    std::string next;
    List<ClipTrack> tracks;
    List<Moment> moments;
};
