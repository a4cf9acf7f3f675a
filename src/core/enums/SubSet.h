/*
 * Defines a two-value choice between Default and Seasonal.
 */
#pragma once

#include "engine/base/Enum.h"

ENUM(SubSet, Default, Seasonal);
