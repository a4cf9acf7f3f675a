#pragma once

#include <optional>
#include <string>

#include "engine/codec/Value.h"

namespace GvOnline {

ENUM(FlagType, None, Boolean, Integer, Float, String, Empty);

// A named value with which the server tunes the game. Every login brings them all.
struct Flag {
    FIELDS(key, type, value)

    std::string key;
    FlagType type = FlagType::None;
    Value value;
};

// Reads a flag's text as a bool, int, float or std::string; nothing when it is not one.
template <class T>
std::optional<T> ParseFlag(std::string_view text);
// Anything passes for a type that has no form of its own.
bool ParsesAs(FlagType type, std::string_view text);

}  // namespace GvOnline
