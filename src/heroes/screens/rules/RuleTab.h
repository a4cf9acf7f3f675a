#pragma once

#include "engine/base/Enum.h"

// A tab's name is the type of its tree's nodes.
ENUM(RuleTab, Gear, Hero, Progress, Raid, TabCount);
