#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/RectTransform.h"
#include "engine/tween/Curve.h"
#include "engine/tween/Tinting.h"
#include "engine/tween/TweenMotion.h"

class Timeline;

enum class LoopKind { Restart, Yoyo };

// The component that a tween acts on, given as a Ref, a pointer or a reference.
template <class T>
struct TweenTarget {
    template <std::derived_from<T> Given>
    TweenTarget(const Ref<Given>& target) : ref(target) {}
    TweenTarget(T* target) : ref(target) {}
    TweenTarget(T& target) : ref(&target) {}

    Ref<T> ref;
};

// A handle to a change over time, or to a sequence of them. A tween plays from the moment it is made, eases out
// unless told otherwise, and is gone once it is complete or its target is destroyed. Any call on the handle of a tween
// that is gone does nothing. It can be awaited.
class Tween {
public:
    static constexpr int kForever = -1;

    using Place = TweenTarget<Transform>;
    using RectPlace = TweenTarget<RectTransform>;
    using Owner = TweenTarget<Component>;

    static Tween Move(Place target, Vec3 position, float seconds);
    static Tween MoveY(Place target, float y, float seconds);
    static Tween LocalMoveX(Place target, float x, float seconds);
    static Tween LocalMoveY(Place target, float y, float seconds);
    static Tween AnchoredMove(RectPlace target, Vec2 position, float seconds);
    static Tween AnchoredMoveX(RectPlace target, float x, float seconds);
    static Tween AnchoredMoveY(RectPlace target, float y, float seconds);
    static Tween Scale(Place target, Vec3 scale, float seconds);
    static Tween Scale(Place target, float scale, float seconds) { return Scale(target, Vec3(scale), seconds); }
    // To local angles, the short way round.
    static Tween Rotate(Place target, Vec3 degrees, float seconds);
    // To a place in the world, at a steady pace, in arcs of that height.
    static Tween Jump(Place target, Vec3 landing, float seconds, float height = 1, int jumps = 1);
    // Swells by `punch` and shakes back to the scale it had, with `vibrato` swings a second. `elasticity` is how far,
    // from 0 to 1, it swings to the other side.
    static Tween PunchScale(Place target, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);

    // For any component with a colour, an alpha or a fill amount.
    static Tween Tint(auto&& target, Color color, float seconds) {
        const auto ref = RefTo(target);
        return To<Color>(
            ref, [ref] { return Tinting::ColorOf(*ref); }, [ref](Color value) { Tinting::SetColor(*ref, value); },
            color, seconds);
    }
    static Tween Fade(auto&& target, float alpha, float seconds) {
        const auto ref = RefTo(target);
        return To<float>(
            ref, [ref] { return Tinting::AlphaOf(*ref); }, [ref](float value) { Tinting::SetAlpha(*ref, value); },
            alpha, seconds);
    }
    static Tween Fill(auto&& target, float amount, float seconds) {
        const auto ref = RefTo(target);
        return To<float>(
            ref, [ref] { return ref->fillAmount(); }, [ref](float value) { ref->SetFillAmount(value); }, amount,
            seconds);
    }

    // These call their functions only while the owner lives.
    static Tween Float(Owner owner, float from, float to, float seconds, std::function<void(float)> set);
    static Tween Integer(Owner owner, int64_t from, int64_t to, float seconds, std::function<void(int64_t)> set);
    template <class Value>
    static Tween To(Owner owner, std::function<Value()> get, std::function<void(Value)> set, Value end, float seconds) {
        return Custom(owner, std::make_unique<ValueMotion<Value>>(std::move(get), std::move(set), end), seconds);
    }
    static Tween Custom(Owner owner, std::unique_ptr<TweenMotion> motion, float seconds);

    // An empty sequence. The tweens put into it are from then on played only through it.
    static Tween Sequence(Owner owner);
    Tween Append(Tween tween) const;
    // Starts together with what was appended last.
    Tween Join(Tween tween) const;
    Tween Insert(float time, Tween tween) const;
    Tween AppendWait(float seconds) const;
    Tween PrependWait(float seconds) const;
    Tween AppendCall(Callback callback) const;
    Tween InsertCall(float time, Callback callback) const;

    Tween SetEase(Ease ease) const;
    Tween SetEase(Curve curve) const;
    Tween SetDelay(float seconds) const;
    // How often it plays in all, or kForever.
    Tween SetLoops(int count, LoopKind kind = LoopKind::Restart) const;
    // Jumps to the given value now, and plays from there to the value that the target had.
    Tween From() const;
    // Stays after completing, to be restarted.
    Tween KeepAlive() const;
    // Runs in real seconds, whatever the time scale.
    Tween Unscaled() const;
    Tween OnUpdate(Callback callback) const;
    Tween OnComplete(Callback callback) const;

    Tween Play() const;
    Tween Pause() const;
    // Back to the start values, paused.
    Tween Rewind() const;
    Tween Restart() const;
    // Jumps to the end and calls the completion callback. An endless tween is left alone.
    void Complete() const;
    // Ends it where it stands, without a callback.
    void Kill() const;

    // Whether it is still there: playing, paused or kept alive.
    bool active() const;
    explicit operator bool() const { return active(); }
    bool playing() const;
    // Complete or gone.
    bool IsDone() const;
    // Seconds played, and seconds of all its loops; neither counts the delay.
    float elapsed() const;
    float duration() const;

    static void KillAllOf(Owner target);
    static void CompleteAllOf(Owner target);
    static void KillAll();

private:
    template <class T>
    static Ref<T> RefTo(Ref<T> target) {
        return target;
    }
    template <class T>
    static Ref<T> RefTo(T* target) {
        return target;
    }
    template <std::derived_from<Component> T>
    static Ref<T> RefTo(T& target) {
        return &target;
    }

    static Tween Launch(std::shared_ptr<Timeline> timeline);
    static Tween Call(Owner owner, Callback callback);
    std::shared_ptr<Timeline> Lock() const;
    template <class Change>
    Tween With(Change change) const;

    std::weak_ptr<Timeline> timeline;
};
