/*
 * Registers the component that holds the shared easing curves.
 */
#include "core/curves/AnimationCurvesManager.h"

REGISTER_COMPONENT(AnimationCurvesManager)
