#pragma once

#include "engine/base/Enum.h"

// A Chest is a deal, and Sugarlof a pack of premium currency.
ENUM(IAPProductType, Chest, Sugarlof, Bundle, Pass);
