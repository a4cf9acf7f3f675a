/*
 * Holds the records for login and token renewal, which InternalApi writes as JSON and reads from
 * the reply's data.
 */
#pragma once

#include "online/flags/Flag.h"
#include "online/transport/GvOnlineError.h"

inline constexpr char kIdempotencyKeyHeader[] = "Idempotency-Key";

struct LoginRequest : GvOnlineRequestCommon {
    FIELDS(id, secret)

    std::string id;
    std::string secret;
};

struct LoginResult : GvOnlineResultCommon {
    FIELDS(access_token, refresh_token, flags, status, firebase_id)

    std::string access_token;
    std::string refresh_token;
    List<GvOnline::Flag> flags;
    // The bits of the account's standing.
    int status = 0;
    std::string firebase_id;
};

struct RefreshTokenRequest : GvOnlineRequestCommon {
    FIELDS(refresh_token)

    std::string refresh_token;
};

// Both texts replace the stored pair, so the next renewal sends this refresh_token. With an empty
// access_token the whole answer is discarded.
struct RefreshTokenResult : GvOnlineResultCommon {
    FIELDS(access_token, refresh_token)

    std::string access_token;
    std::string refresh_token;
};
