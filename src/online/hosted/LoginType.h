#pragma once

#include "engine/base/Enum.h"

// The kind of credential that a sign-in platform supplies. The names are also those that the player is shown.
ENUM(LoginType, None = -1, Facebook = 0, Apple = 1);
