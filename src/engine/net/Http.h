#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/routines/Future.h"

ENUM(HttpMethod, Get, Post, Put);

// Why no whole reply came. Refused is for a request that this client will not send.
ENUM(HttpFailure, None, Refused, Connection, Timeout, TooLarge);

struct HttpRequest {
    HttpMethod method = HttpMethod::Get;
    std::string url;
    OrderedMap<std::string, std::string> headers;
    std::string body;
    // For the whole exchange, in real time. At 0 only a stalled connection is given up.
    double timeoutSeconds = 30;
    size_t maxReplyBytes = 32 << 20;
};

struct HttpResponse {
    bool ok() const { return status >= 200 && status < 300; }
    // Empty when the reply has no such header. Letter case does not matter.
    std::string Header(std::string_view name) const;

    // 0 when no whole reply came.
    int status = 0;
    std::string body;
    OrderedMap<std::string, std::string> headers;
    HttpFailure failure = HttpFailure::None;
    // Says what went wrong whenever the response is not ok.
    std::string error;
};

// Web requests, carried out beside the frame: `HttpResponse reply = co_await Http::Get(url);`
//
// Certificates are verified, and plain HTTP is spoken only to this machine. A GET follows redirections to https. A
// failure is a response like any other; only cancelling makes the future throw. Main thread only.
namespace Http {

Future<HttpResponse> Send(HttpRequest request);
Future<HttpResponse> Get(std::string url);

// Whether a request may go to that address at all.
bool MaySendTo(const std::string& url);

// Drops every request under way, without waiting: their futures fail with TaskCancelled. Engine::Reset does this too.
void CancelAll();

// Makes the replies from an address take so many seconds longer, by Clock. For trials of a slow network.
void SetLag(std::function<double(const std::string& url)> lag);

// Percent-encodes a text for a path segment or a query.
std::string Escape(std::string_view text);
// The reverse. A malformed escape stays as it is.
std::string Unescape(std::string_view text);

}  // namespace Http
