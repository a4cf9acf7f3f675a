#include "engine/net/HttpTransfer.h"

#include <arpa/inet.h>

#include <fmt/format.h>

#include "engine/base/Math.h"
#include "engine/platform/Platform.h"

namespace {

constexpr long kMostRedirections = 5;
constexpr long kLongestStallSeconds = 60;

std::string PartOfAddress(CURLU* address, CURLUPart part) {
    char* text = nullptr;
    if (curl_url_get(address, part, &text, 0) != CURLUE_OK) return "";
    const std::unique_ptr<char, decltype(&curl_free)> release(text, curl_free);
    return text;
}

bool IsLoopback(const std::string& host) {
    in_addr number{};
    if (inet_pton(AF_INET, host.c_str(), &number) == 1) return ntohl(number.s_addr) >> 24 == IN_LOOPBACKNET;
    return host == "localhost" || host == "[::1]";
}

HttpFailure FailureOf(CURLcode result) {
    switch (result) {
        case CURLE_OPERATION_TIMEDOUT: return HttpFailure::Timeout;
        case CURLE_WRITE_ERROR: return HttpFailure::TooLarge;
        default: return HttpFailure::Connection;
    }
}

}  // namespace

HttpTransfer::HttpTransfer(HttpRequest request) : request(std::move(request)) {
    if (!address || !handle_) throw std::bad_alloc();
    SetAddress();
    SetContent();
    SetLimits();
    Set(CURLOPT_WRITEFUNCTION, Receive);
    Set(CURLOPT_WRITEDATA, this);
}

HttpResponse HttpTransfer::Finish(CURLcode result) {
    if (result != CURLE_OK) {
        const HttpFailure failure = FailureOf(result);
        return {.failure = failure,
                .error = failure == HttpFailure::TooLarge ? "The reply is too large" : curl_easy_strerror(result)};
    }
    long status = 0;
    curl_easy_getinfo(handle(), CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    if (!response.ok()) response.error = fmt::format("HTTP {}", status);
    ReadHeaders();
    return std::move(response);
}

void HttpTransfer::SetAddress() {
    if (curl_url_set(address.get(), CURLUPART_URL, request.url.c_str(), 0) != CURLUE_OK)
        throw GameError("The address is not valid");
    const std::string scheme = PartOfAddress(address.get(), CURLUPART_SCHEME);
    const bool isLocal = IsLoopback(PartOfAddress(address.get(), CURLUPART_HOST));
    if (scheme != "https" && !(scheme == "http" && isLocal)) throw GameError("The address must use https");
    Set(CURLOPT_CURLU, address.get());
    if (isLocal) Set(CURLOPT_PROXY, "");
    Set(CURLOPT_FOLLOWLOCATION, long{request.method == HttpMethod::Get});
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    Set(CURLOPT_MAXREDIRS, kMostRedirections);
}

void HttpTransfer::SetContent() {
    for (const auto& [name, value] : request.headers) AddHeader(fmt::format("{}: {}", name, value));
    // Without this a large body first waits for the server's leave.
    AddHeader("Expect:");
    Set(CURLOPT_HTTPHEADER, headerLines.get());
    Set(CURLOPT_USERAGENT, fmt::format("{}/{}", Platform::kAppName, Platform::kAppVersion).c_str());
    Set(CURLOPT_ACCEPT_ENCODING, "gzip");
    if (request.method == HttpMethod::Get) return;
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    Set(CURLOPT_POSTFIELDS, request.body.data());
    if (request.method == HttpMethod::Put) Set(CURLOPT_CUSTOMREQUEST, "PUT");
}

void HttpTransfer::SetLimits() {
    Set(CURLOPT_TIMEOUT_MS, long{Math::CeilToInt(std::max(0.0, request.timeoutSeconds) * 1000)});
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, kLongestStallSeconds);
    Set(CURLOPT_NOSIGNAL, 1L);
    // Quitting does not wait for a name lookup.
    Set(CURLOPT_QUICK_EXIT, 1L);
}

void HttpTransfer::AddHeader(const std::string& line) {
    if (line.find_first_of("\r\n") != line.npos) throw GameError("A header holds a line break");
    headerLines.reset(curl_slist_append(headerLines.release(), line.c_str()));
}

void HttpTransfer::ReadHeaders() {
    constexpr int kLastRequest = -1;
    curl_header* header = nullptr;
    while ((header = curl_easy_nextheader(handle(), CURLH_HEADER, kLastRequest, header))) {
        response.headers[header->name] = header->value;
    }
}

size_t HttpTransfer::Receive(char* bytes, size_t size, size_t count, void* transfer) {
    HttpTransfer& self = *static_cast<HttpTransfer*>(transfer);
    if (self.response.body.size() + size * count > self.request.maxReplyBytes) return 0;
    self.response.body.append(bytes, size * count);
    return size * count;
}
