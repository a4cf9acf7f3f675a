#pragma once

#include "engine/codec/Encoding.h"
#include "engine/codec/Records.h"

// What the stand-in sign-ins give in place of a provider's token, and the stand-in server takes. It holds no secret.
struct StandInToken {
    // Throws a CodecError for any other text.
    static StandInToken Decode(std::string_view text) { return FromJson<StandInToken>(Base64::Decode(text)); }
    std::string Encode() const { return Base64::EncodeUrl(ToJson(*this)); }

    FIELDS(provider, account, hashedNonce)

    std::string provider, account, hashedNonce;
};
