#pragma once

#include "engine/base/Enum.h"

// The shapes that a change can take between its start and its end.
ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
     OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
     InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce);

// Exactly 0 up to t = 0 and exactly 1 from t = 1. The back and elastic eases overshoot in between.
float ApplyEase(Ease ease, float t);
