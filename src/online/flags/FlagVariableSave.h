#pragma once

#include "online/flags/Flag.h"

// The last known flags, kept in the save for a start without a connection.
struct FlagVariableSave {
    // A known flag takes the new value but keeps its first real type. A value that its type cannot read is left out.
    void AddFlag(const GvOnline::Flag& flag);
    const GvOnline::Flag* Find(std::string_view key) const;

    FIELDS(flags)

    List<GvOnline::Flag> flags;
};
