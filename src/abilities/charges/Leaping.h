#pragma once

#include "engine/base/Math.h"

class Hero;

// Where a leaping hero comes down: on the strongest zombie, or anywhere on an empty field.
Vec3 ChooseLanding(const Hero& hero);
// For a hero who has just been moved, where a blend from the last pose would show in the wrong place.
void SnapToCurrentAnimation(const Hero& hero);
