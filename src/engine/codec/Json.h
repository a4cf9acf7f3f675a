#pragma once

#include <optional>

#include "engine/codec/Value.h"

// JSON text. Keys keep their order and integers of up to 64 bits stay exact. For records, see Records.h.
namespace Json {

inline constexpr int kMaxDepth = 128;

// Throws a CodecError that names the line and column.
Value Parse(std::string_view text);
std::optional<Value> TryParse(std::string_view text);

// What JSON lacks is written as text: integer keys, bytes (in Base64), "NaN", "Infinity" and "-Infinity".
std::string Write(const Value& value);
std::string WriteIndented(const Value& value);
// With every character beyond ASCII as \u escapes.
std::string WriteAscii(const Value& value);

}  // namespace Json
