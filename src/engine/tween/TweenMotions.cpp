/*
 * Builds ready-made tweens out of motions that set a target at a given progress. Plain value
 * changes hand a getter and a setter to To, while rotations, jumps and punches pass motion classes
 * of their own to Custom. Motions read their start value in Begin, not when made, so a tween
 * queued in a sequence starts from where the earlier ones left the object. Punches in mid-swing
 * also share a map, through which overlapping ones agree on the scale at rest.
 */
#include <unordered_map>

#include "engine/tween/Tween.h"

namespace {

constexpr int kAxisX = 0;
constexpr int kAxisY = 1;

template <class Target, class Vector>
Tween TweenVector(Ref<Target> target, Vector (Target::*get)() const, void (Target::*set)(Vector), Vector end,
                  float seconds) {
    return Tween::To<Vector>(
        target, [=] { return (*target.*get)(); }, [=](Vector value) { (*target.*set)(value); }, end, seconds);
}

template <class Target, class Vector>
Tween TweenAxis(Ref<Target> target, Vector (Target::*get)() const, void (Target::*set)(Vector), int axis, float end,
                float seconds) {
    // Reads the vector anew at each step and replaces one component, so tweens of x and y can run
    // on the same position together. Halfway and without easing, x going from 10 to 50 turns (10,
    // 20) into (30, 20).
    const auto setAxis = [=](float value) {
        Vector vector = (*target.*get)();
        vector[axis] = value;
        (*target.*set)(vector);
    };
    return Tween::To<float>(
        target, [=] { return (*target.*get)()[axis]; }, setAxis, end, seconds);
}

class RotationMotion final : public TweenMotion {
public:
    RotationMotion(Ref<Transform> target, Vec3 degrees) : target(target), end(Math::Euler(degrees)) {}

    void Begin() override { start = target->localRotation(); }
    // slerp takes the shorter arc: from 0 to 270 degrees about one axis, it turns 90 degrees
    // backwards.
    void Apply(float progress) override { target->SetLocalRotation(glm::slerp(start, end, progress)); }

private:
    Ref<Transform> target;
    Quat start, end;
};

class JumpMotion final : public TweenMotion {
public:
    JumpMotion(Ref<Transform> target, Vec3 landing, float height, int jumps)
        : target(target), landing(landing), height(height), jumps(jumps) {}

    void Begin() override { start = target->position(); }
    void Apply(float progress) override {
        // The fraction of the jump under way. With 2 jumps, progress 0.25 and 0.75 both give 0.5,
        // and 4 * 0.5 * 0.5 = 1 is the full height. Fractions 0 and 1 add nothing, so the last
        // jump ends on the landing itself.
        const float arc = Math::Repeat(progress * jumps, 1);
        target->SetPosition(glm::mix(start, landing, progress) + Vec3(0, 4 * arc * (1 - arc) * height, 0));
    }

private:
    Ref<Transform> target;
    Vec3 landing;
    float height;
    int jumps;
    Vec3 start;
};

// Swings to alternate sides, each time less far and more slowly, and ends at rest.
Curve PunchCurve(int swings, float elasticity) {
    List<Curve::Key> keys{{0, 0}};
    for (int swing = 1; swing <= swings; ++swing) {
        // Each swing lasts longer than the one before by the same amount: 4 swings end at 0.1,
        // 0.3, 0.6 and 1.
        const float time = static_cast<float>(swing * (swing + 1)) / (swings * (swings + 1));
        // With 4 swings and elasticity 1, the keys reach 1, -0.75, 0.5 and 0. The last must be 0,
        // or the object would not return to its scale at rest.
        const float reach = swing == swings ? 0 : 1 - static_cast<float>(swing - 1) / swings;
        keys.push_back({time, swing % 2 == 1 ? reach : -reach * elasticity, Ease::OutQuad});
    }
    return Curve(std::move(keys));
}

class PunchMotion final : public TweenMotion {
public:
    PunchMotion(Ref<Transform> target, Vec3 punch, Curve swing)
        : target(target), punch(punch), swing(std::move(swing)) {}
    ~PunchMotion() override { Release(); }

    // A punch that begins during another takes over its scale at rest, or quick taps would leave the object swollen.
    void Begin() override {
        // If the earlier punch has taken a scale of 1 to 1.2 by now, reading the target would make
        // 1.2 the scale to return to; the earlier motion still knows the 1.
        const auto earlier = swinging().find(target.objectId());
        restScale = earlier == swinging().end() ? target->localScale() : earlier->second->restScale;
    }

    void Apply(float progress) override {
        target->SetLocalScale(restScale + punch * swing.Evaluate(progress));
        // At either end the object is at its scale at rest, so a later punch can read it from the
        // target again.
        if (progress <= 0 || progress >= 1) return Release();
        swinging()[target.objectId()] = this;
    }

private:
    // Never destroyed, since tweens may outlive it at exit.
    static std::unordered_map<ObjectId, const PunchMotion*>& swinging() {
        static auto& punches = *new std::unordered_map<ObjectId, const PunchMotion*>();
        return punches;
    }

    void Release() {
        // Compares motions rather than looking up the target, since a later punch may have taken
        // over the entry and must keep it. The destructor relies on this too, so that no pointer
        // to a dead motion stays in the map.
        std::erase_if(swinging(), [this](const auto& entry) { return entry.second == this; });
    }

    Ref<Transform> target;
    Vec3 punch;
    Curve swing;
    Vec3 restScale;
};

}  // namespace

Tween Tween::Move(Place target, Vec3 position, float seconds) {
    return TweenVector(target.ref, &Transform::position, &Transform::SetPosition, position, seconds);
}

Tween Tween::MoveY(Place target, float y, float seconds) {
    return TweenAxis(target.ref, &Transform::position, &Transform::SetPosition, kAxisY, y, seconds);
}

Tween Tween::LocalMoveX(Place target, float x, float seconds) {
    return TweenAxis(target.ref, &Transform::localPosition, &Transform::SetLocalPosition, kAxisX, x, seconds);
}

Tween Tween::LocalMoveY(Place target, float y, float seconds) {
    return TweenAxis(target.ref, &Transform::localPosition, &Transform::SetLocalPosition, kAxisY, y, seconds);
}

Tween Tween::AnchoredMove(RectPlace target, Vec2 position, float seconds) {
    return TweenVector(target.ref, &RectTransform::anchoredPosition, &RectTransform::SetAnchoredPosition, position,
                       seconds);
}

Tween Tween::AnchoredMoveX(RectPlace target, float x, float seconds) {
    return TweenAxis(target.ref, &RectTransform::anchoredPosition, &RectTransform::SetAnchoredPosition, kAxisX, x,
                     seconds);
}

Tween Tween::AnchoredMoveY(RectPlace target, float y, float seconds) {
    return TweenAxis(target.ref, &RectTransform::anchoredPosition, &RectTransform::SetAnchoredPosition, kAxisY, y,
                     seconds);
}

Tween Tween::Scale(Place target, Vec3 scale, float seconds) {
    return TweenVector(target.ref, &Transform::localScale, &Transform::SetLocalScale, scale, seconds);
}

Tween Tween::Rotate(Place target, Vec3 degrees, float seconds) {
    return Custom(target.ref, std::make_unique<RotationMotion>(target.ref, degrees), seconds);
}

Tween Tween::Jump(Place target, Vec3 landing, float seconds, float height, int jumps) {
    // Easing out over the whole tween would make later jumps slower than earlier ones.
    return Custom(target.ref, std::make_unique<JumpMotion>(target.ref, landing, height, jumps), seconds)
        .SetEase(Ease::Linear);
}

Tween Tween::PunchScale(Place target, Vec3 punch, float seconds, int vibrato, float elasticity) {
    // At least 2 swings, because the last one only leads back to rest: 10 a second for 0.1 seconds
    // gives 1, which alone would show nothing.
    Curve swing = PunchCurve(std::max(Math::TruncateToInt(vibrato * seconds), 2), Math::Clamp01(elasticity));
    return Custom(target.ref, std::make_unique<PunchMotion>(target.ref, punch, std::move(swing)), seconds)
        .SetEase(Ease::Linear);
}

Tween Tween::Float(Owner owner, float from, float to, float seconds, std::function<void(float)> set) {
    return To<float>(
        owner, [from] { return from; }, std::move(set), to, seconds);
}

Tween Tween::Integer(Owner owner, int64_t from, int64_t to, float seconds, std::function<void(int64_t)> set) {
    // Only the progress runs as a float, which cannot hold every integer above 16,777,216. The
    // value is worked out in doubles, where the span cannot overflow either, and the end is passed
    // on exactly. From 100 to 200, progress 0.25 gives 125.
    return Float(owner, 0, 1, seconds, [=, set = std::move(set)](float progress) {
        const double span = static_cast<double>(to) - static_cast<double>(from);
        set(progress == 1 ? to : Math::RoundToLong(static_cast<double>(from) + span * progress));
    });
}
