#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/tween/Curve.h"

// The easing curves that several screens share. Each takes a fraction of its time.
class AnimationCurvesManager : public LoomSingleton<AnimationCurvesManager> {
public:
    FIELDS(ftu_CameraIntro_PanX, ftu_CameraIntro_PanY, ftu_CameraIntro_Zoom, showPopupCurve)

    Curve ftu_CameraIntro_PanX;
    Curve ftu_CameraIntro_PanY;
    Curve ftu_CameraIntro_Zoom;
    Curve showPopupCurve;
};
