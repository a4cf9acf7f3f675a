/*
 * Coroutines that animate alpha, colour, scale, rotation and volume over time. Nearly all go
 * through Play, which calls a small function with the passed fraction once a frame. Play usually
 * stops short of the full fraction, so each animation then sets its end state itself, and many
 * wait one frame more so that this state lasts a frame before the awaiting routine goes on.
 * Starting values are read as a routine begins, and each frame is worked out from them, so outside
 * changes to the same property are overwritten while it runs.
 */
#include "core/util/CoroutineUtils.h"

#include "core/time/TimerUtility.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/ui/Graphic.h"

namespace CoroutineUtils {
namespace {

// Shows the fraction of the duration that has passed, once a frame until it is over. What `show` captures by reference
// lives in the routine that awaits this one.
Routine Play(float duration, std::function<void(float)> show) {
    // No duration means no call of `show` at all, and no division by zero below; the caller's own
    // last step still applies the end state.
    if (duration <= 0) co_return;
    // The first call gets 0, but 1 comes only if a frame lands on it. A duration of 0.1 with
    // frames of 0.04 shows 0, 0.4 and 0.8, and then the clock is past the end.
    for (float clock = 0; clock <= duration; clock += TimeUtils::UnscaledDeltaTime()) {
        show(clock / duration);
        co_await EndOfFrame();
    }
}

Routine FadeAlpha(Ref<Graphic> graphic, Curve curve, float duration, float from, float to) {
    const Color color = graphic->color();
    co_await Play(duration, [&](float t) {
        graphic->SetColor(color.WithAlpha(Math::LerpUnclamped(from, to, curve.Evaluate(t))));
    });
    // Sets `to` exactly, even where the curve ends at some other value.
    graphic->SetColor(color.WithAlpha(to));
    co_await NextFrame();
}

void SetFlatScale(Transform& transform, Vec2 scale) {
    transform.SetLocalScale({scale, 0});
}

void CallIfGiven(const Callback& callback) {
    if (callback) callback();
}

}  // namespace

Routine FadeSprite(Ref<SpriteRenderer> sprite, float i_Fadetime, float i_fromAlpha, float i_toAlpha) {
    return FadeSpriteOnCurve(sprite, Curve(Ease::Linear), i_Fadetime, i_fromAlpha, i_toAlpha);
}

Routine FadeSpriteOnCurve(Ref<SpriteRenderer> sprite, Curve i_Animation, float i_Fadetime, float i_fromAlpha,
                          float i_toAlpha) {
    const Color color = sprite->color;
    co_await Play(i_Fadetime, [&](float t) {
        sprite->color = color.WithAlpha(Math::LerpUnclamped(i_fromAlpha, i_toAlpha, i_Animation.Evaluate(t)));
    });
    sprite->color = color.WithAlpha(i_toAlpha);
    co_await NextFrame();
}

void HideAlpha(Graphic& graphic) {
    graphic.SetAlpha(0);
}

Routine FadeGraphic(Ref<Graphic> graphic, float i_Fadetime, float i_fromAlpha, float i_toAlpha) {
    return FadeAlpha(graphic, Curve(Ease::Linear), i_Fadetime, i_fromAlpha, i_toAlpha);
}

Routine FadeGraphicColor(Ref<Graphic> graphic, float i_Fadetime, Color i_fromColor, Color i_toColor) {
    co_await Play(i_Fadetime, [&](float t) { graphic->SetColor(Math::Lerp(i_fromColor, i_toColor, t)); });
    graphic->SetColor(i_toColor);
    co_await NextFrame();
}

Routine FadeInGraphic(Ref<Graphic> graphic, float i_Fadetime) {
    return FadeInGraphic(graphic, Curve(Ease::Linear), i_Fadetime);
}

Routine FadeInGraphic(Ref<Graphic> graphic, Curve i_animation, float i_Fadetime) {
    // The present alpha is read as the goal before FadeAlpha lowers it to 0, so the graphic must
    // have its full alpha when this begins.
    co_await FadeAlpha(graphic, std::move(i_animation), i_Fadetime, 0, graphic->alpha());
}

Routine FadeOutGraphic(Ref<Graphic> graphic, float i_Fadetime) {
    return FadeOutGraphic(graphic, Curve(Ease::Linear), i_Fadetime);
}

Routine FadeOutGraphic(Ref<Graphic> graphic, Curve i_animation, float i_Fadetime) {
    const Color color = graphic->color();
    // The curve is played backward and multiplies the starting alpha: from 0.8 on a linear curve,
    // a quarter of the way through gives 0.8 * 0.75 = 0.6.
    co_await Play(i_Fadetime,
                  [&](float t) { graphic->SetColor(color.WithAlpha(color.a * i_animation.Evaluate(1 - t))); });
    graphic->SetColor(color.WithAlpha(0));
    co_await NextFrame();
    // Restoring the colour lets a later FadeInGraphic find its goal alpha again. It comes a frame
    // after the zero alpha.
    graphic->SetColor(color);
}

Routine ScaleUpTransform(Ref<Transform> transform, Curve i_animation, float i_ScaleTime) {
    return ScaleTransform(transform, std::move(i_animation), i_ScaleTime, 0, 1);
}

Routine ScaleDownTransform(Ref<Transform> transform, Curve i_animation, float i_ScaleTime) {
    const auto show = [&](float t) { SetFlatScale(*transform, Vec2(i_animation.Evaluate(1 - t))); };
    co_await Play(i_ScaleTime, show);
    // This evaluates the curve at 0, so the final scale is the curve's first value, which is 0
    // only if the curve starts there.
    show(1);
    co_await NextFrame();
}

Routine ScaleTransform(Ref<Transform> transform, Curve i_animation, float i_ScaleTime, float i_From, float i_To) {
    const auto show = [&](float t) {
        SetFlatScale(*transform, Vec2(Math::LerpUnclamped(i_From, i_To, i_animation.Evaluate(t))));
    };
    co_await Play(i_ScaleTime, show);
    // The end also goes through the curve, so `i_To` is reached exactly only if the curve ends at
    // 1.
    show(1);
    co_await NextFrame();
}

Routine BlinkGraphics(Ref<Graphic> graphic, float i_maxBlinkSize, float i_blinkTime,
                      CoroutineFinishedCallback i_blinkFinished) {
    co_await BlinkGameObject(&graphic->gameObject(), i_maxBlinkSize, i_blinkTime);
    CallIfGiven(i_blinkFinished);
}

Routine BlinkGameObject(Ref<GameObject> object, float i_maxBlinkSize, float i_blinkTime, Curve i_animationCurveX,
                        Curve i_animationCurveY) {
    const Vec2 base = object->transform().localScale();
    const Vec2 peak = base * i_maxBlinkSize;
    const auto grow = [&](float t) {
        SetFlatScale(object->transform(), {Math::Lerp(base.x, peak.x, i_animationCurveX.Evaluate(t)),
                                           Math::Lerp(base.y, peak.y, i_animationCurveY.Evaluate(t))});
    };
    // Each half gets half the time: a blink of 0.4 seconds grows for 0.2 and shrinks for 0.2. The
    // way back feeds the same curves 1 - t.
    co_await Play(i_blinkTime / 2, grow);
    // Fills in the peak that Play may have stepped over, and holds it for a frame.
    SetFlatScale(object->transform(), peak);
    co_await EndOfFrame();
    co_await Play(i_blinkTime / 2, [&](float t) { grow(1 - t); });
    SetFlatScale(object->transform(), base);
    co_await EndOfFrame();
}

Routine AnimateWithCurve(Ref<GameObject> object, Curve animationCurve, float curveAnimTime, float delayAnimationTime) {
    const Vec3 scale = object->transform().localScale();
    const auto show = [&](float t) { object->transform().SetLocalScale({Vec2(animationCurve.Evaluate(t)), 1}); };
    // The curve's first scale is set before activation, so the object doesn't appear at its full
    // size during the delay.
    show(0);
    object->SetActive(true);
    if (delayAnimationTime > 0) co_await Seconds(delayAnimationTime);
    co_await Play(curveAnimTime, show);
    // The curve gives absolute scales, not factors of the object's own, so the original scale, z
    // included, is put back at the end.
    object->transform().SetLocalScale(scale);
}

Routine RotateObjectWithAngle(Ref<GameObject> object, float Angle, float i_moveTime, Curve i_rotateCurve) {
    const Vec3 start = object->transform().eulerAngles();
    // Each angle is counted from the start, so rounding doesn't add up over frames. From z 30 with
    // an angle of 90, a share of 0.5 gives 75.
    const auto turn = [&](float share) { object->transform().SetEulerAngles(start + Vec3(0, 0, Angle * share)); };
    co_await Play(i_moveTime, [&](float t) { turn(Math::Clamp01(i_rotateCurve.Evaluate(t))); });
    // Lands on the whole angle whatever the curve's last value.
    turn(1);
}

Routine FadeInAudioSource(Ref<AudioSource> source, float i_fadeInDuration, float i_MaxVolume,
                          CoroutineFinishedCallback i_fadeOutFinishedCB) {
    // Starts from silence, whatever the volume was before.
    co_await Play(i_fadeInDuration, [&](float t) { source->SetVolume(t * i_MaxVolume); });
    source->SetVolume(i_MaxVolume);
    CallIfGiven(i_fadeOutFinishedCB);
}

Routine FadeOutAudioSource(Ref<AudioSource> source, float i_fadeOutDuration, float i_endVolume,
                           CoroutineFinishedCallback i_fadeOutFinishedCB) {
    const float start = source->volume();
    co_await Play(i_fadeOutDuration, [&](float t) { source->SetVolume(Math::Lerp(start, i_endVolume, t)); });
    source->SetVolume(i_endVolume);
    // The callback runs before the last wait, so it comes ahead of whatever awaits this routine.
    CallIfGiven(i_fadeOutFinishedCB);
    co_await NextFrame();
}

Routine WaitForRealSeconds(float i_time) {
    // A time of 0 still waits one frame, as the clock is compared before it moves; a negative time
    // waits for none.
    for (float clock = 0; clock <= i_time; clock += TimeUtils::UnscaledDeltaTime()) co_await NextFrame();
}

Routine ListenForPressReleasePair(Callback i_onPressCallback, Callback i_onReleaseCallback) {
    const auto touchIs = [](TouchPhase phase) { return Input::touch() && Input::touch()->phase == phase; };
    bool pressed = false;
    // Without `pressed`, lifting a finger that was already down before listening began would count
    // as the release. Each new beginning of a touch calls the press callback again.
    while (!(pressed && touchIs(TouchPhase::Ended))) {
        if (touchIs(TouchPhase::Began)) {
            CallIfGiven(i_onPressCallback);
            pressed = true;
        }
        co_await NextFrame();
    }
    CallIfGiven(i_onReleaseCallback);
    co_await NextFrame();
}

}  // namespace CoroutineUtils
