/*
 * Throws the errors for bad indexes and missing keys out of line, so that List.h needs neither fmt
 * nor Errors.h.
 */
#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/OrderedMap.h"

void ThrowBadIndex(std::ptrdiff_t index, size_t size) {
    throw GameError(fmt::format("index {} is outside a list of {}", index, size));
}

void ThrowMissingKey(std::string_view key) {
    throw GameError(fmt::format("there is no key \"{}\"", key));
}
