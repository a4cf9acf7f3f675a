#pragma once

#include <functional>

#include "engine/scene/Component.h"

// Calls `explode` ten times a second for that long. The points march from behind the heroes to where the zombies
// spawn, once every second, each in a lane of its own.
Routine SweepWithExplosions(float duration, std::function<void(Vec3 point)> explode);
