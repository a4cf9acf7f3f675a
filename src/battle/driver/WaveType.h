#pragma once

#include "engine/base/Enum.h"

ENUM(WaveType, Standard, Boss, Horde, HordeAndBoss);
