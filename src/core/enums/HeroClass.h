/*
 * Defines the four classes into which heroes are sorted.
 */
#pragma once

#include "engine/base/Enum.h"

ENUM(HeroClass, DPS, Support, Tank, Other);
