#pragma once

#include "engine/codec/Value.h"

// JSON web tokens.
namespace Jwt {

// The claims of a token, taken on trust: the signature is not looked at. Throws a CodecError for any other text.
Value UnverifiedPayload(std::string_view token);

}  // namespace Jwt
