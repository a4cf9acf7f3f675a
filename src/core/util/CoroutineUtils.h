#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Curve.h"

class AudioSource;
class Graphic;
class SpriteRenderer;

// Small animations, to be started on a component or awaited. They run in real time, whatever the game's speed, but
// stand still while it is paused. Curves run over the fraction of the duration. Scaling leaves z at 0.
namespace CoroutineUtils {

using CoroutineFinishedCallback = Callback;

Routine FadeSprite(Ref<SpriteRenderer> sprite, float i_Fadetime, float i_fromAlpha, float i_toAlpha);
Routine FadeSpriteOnCurve(Ref<SpriteRenderer> sprite, Curve i_Animation, float i_Fadetime, float i_fromAlpha,
                          float i_toAlpha);

void HideAlpha(Graphic& graphic);
Routine FadeGraphic(Ref<Graphic> graphic, float i_Fadetime, float i_fromAlpha, float i_toAlpha);
Routine FadeGraphicColor(Ref<Graphic> graphic, float i_Fadetime, Color i_fromColor, Color i_toColor);
// Up to the alpha that it has now.
Routine FadeInGraphic(Ref<Graphic> graphic, float i_Fadetime);
Routine FadeInGraphic(Ref<Graphic> graphic, Curve i_animation, float i_Fadetime);
// These give the alpha back as they end, so the caller hides the object then.
Routine FadeOutGraphic(Ref<Graphic> graphic, float i_Fadetime);
Routine FadeOutGraphic(Ref<Graphic> graphic, Curve i_animation, float i_Fadetime);

Routine ScaleUpTransform(Ref<Transform> transform, Curve i_animation, float i_ScaleTime);
// Runs the curve backward.
Routine ScaleDownTransform(Ref<Transform> transform, Curve i_animation, float i_ScaleTime);
Routine ScaleTransform(Ref<Transform> transform, Curve i_animation, float i_ScaleTime, float i_From, float i_To);
// These grow it by the factor and shrink it back.
Routine BlinkGraphics(Ref<Graphic> graphic, float i_maxBlinkSize, float i_blinkTime,
                      CoroutineFinishedCallback i_blinkFinished = {});
Routine BlinkGameObject(Ref<GameObject> object, float i_maxBlinkSize, float i_blinkTime,
                        Curve i_animationCurveX = Curve(Ease::Linear), Curve i_animationCurveY = Curve(Ease::Linear));
// Activates the object and pops it in. The delay is in game time.
Routine AnimateWithCurve(Ref<GameObject> object, Curve animationCurve, float curveAnimTime,
                         float delayAnimationTime = 0);
// About z, in degrees.
Routine RotateObjectWithAngle(Ref<GameObject> object, float Angle, float i_moveTime,
                              Curve i_rotateCurve = Curve(Ease::Linear));

Routine FadeInAudioSource(Ref<AudioSource> source, float i_fadeInDuration, float i_MaxVolume,
                          CoroutineFinishedCallback i_fadeOutFinishedCB = {});
Routine FadeOutAudioSource(Ref<AudioSource> source, float i_fadeOutDuration, float i_endVolume,
                           CoroutineFinishedCallback i_fadeOutFinishedCB = {});

Routine WaitForRealSeconds(float i_time);
// Ends after a touch that both began and ended while it listened.
Routine ListenForPressReleasePair(Callback i_onPressCallback, Callback i_onReleaseCallback = {});

}  // namespace CoroutineUtils
