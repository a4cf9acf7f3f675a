/*
 * Names the kinds of summon offer, each with a fixed number.
 */
#pragma once

#include "engine/base/Enum.h"

ENUM(SummonType, Undefined = 0, Standard_Hero = 2, Standard_Equipment = 4, Feature_Hero = 6, Feature_Equipment = 8,
     Feature_Squad = 10);
