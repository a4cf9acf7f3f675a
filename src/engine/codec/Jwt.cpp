#include "engine/codec/Jwt.h"

#include "engine/base/Strings.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"

Value Jwt::UnverifiedPayload(std::string_view token) {
    const List<std::string> sections = Strings::Split(token, ".");
    if (sections.size() != 3) throw CodecError("a token has three sections");
    Value claims = Json::Parse(Base64::Decode(sections[1]));
    if (!claims.IsMap()) throw CodecError("the token holds no claims");
    return claims;
}
