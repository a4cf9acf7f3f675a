#pragma once

#include "engine/codec/Value.h"

// Pending(online)
struct FlagVariableSave {
    FIELDS(flags)

    List<Value> flags;
};
