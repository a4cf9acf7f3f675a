#pragma once

#include "engine/codec/Value.h"

// The MessagePack encoding of a value: integers in their smallest form, floats and doubles at their own width.
namespace MessagePack {

// What the reader can follow. The writer refuses more, rather than write what could not be read back.
inline constexpr int kMaxDepth = 32;

std::string Write(const Value& value);
// Throws a CodecError unless the bytes are exactly one value.
Value Parse(std::string_view bytes);

}  // namespace MessagePack
