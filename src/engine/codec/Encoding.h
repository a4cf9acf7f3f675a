#pragma once

#include <string>
#include <string_view>

// Bytes travel in std::string throughout the engine. Every decoder throws a CodecError for input that is not its own.

namespace Hex {

// In lower case.
std::string Encode(std::string_view bytes);
std::string Decode(std::string_view text);

}  // namespace Hex

namespace Base64 {

std::string Encode(std::string_view bytes);
// With - and _ for + and /, and without padding.
std::string EncodeUrl(std::string_view bytes);
// Takes either alphabet, padded or not.
std::string Decode(std::string_view text);

}  // namespace Base64

namespace Gzip {

inline constexpr size_t kDefaultLimit = 64 << 20;

bool HasHeader(std::string_view bytes);
std::string Compress(std::string_view bytes);
// Reads one member, and throws rather than produce more than `limit` bytes.
std::string Decompress(std::string_view bytes, size_t limit = kDefaultLimit);

}  // namespace Gzip
