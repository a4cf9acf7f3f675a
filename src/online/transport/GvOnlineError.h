#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Fields.h"

// What went wrong with a call: the body of every reply but HTTP 200, or a record that the client made in its place.
struct GvOnlineError {
    static constexpr int kTokenExpired = 2002;
    static constexpr int kAnotherDevice = 3004;
    static constexpr int kMadeByClient = 9999;

    FIELDS(code, status, errorCode, message)

    // The HTTP status; 0 when no reply came.
    int code = 0;
    std::string status;
    int errorCode = 0;
    std::string message;
};

// The answer to a call. It may hold neither: the server can accept a call and send nothing, or refuse it without a
// reason.
template <class TResult>
struct AsyncResponse {
    std::shared_ptr<TResult> payload;
    std::optional<GvOnlineError> error;
    // Whether the server said yes, with or without a payload.
    bool accepted = false;
};

// The base of every request record, and the request of a call that has nothing to say.
struct GvOnlineRequestCommon {
    FIELDS()
};

// The base of every result record.
struct GvOnlineResultCommon {
    virtual ~GvOnlineResultCommon() = default;
    // Runs on the main thread once the fields are read.
    virtual void OnAfterDeserialize() {}

    FIELDS()
};
