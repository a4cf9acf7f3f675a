/*
 * Numbers the tower event's node kinds in steps of five.
 */
#pragma once

#include "engine/base/Enum.h"

namespace TowerEvent {
ENUM(NodeType, None = 0, Barrier = 5, Mission = 10, Reward = 15);
}
