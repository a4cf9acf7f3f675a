#include "standin/http/HttpListener.h"

#include "standin/http/ImpatientServer.h"

namespace {

constexpr size_t kLargestRequestBytes = 2 << 20;
// A body that is too large is read on, and dropped, up to here: a client that is cut off may never see the refusal.
constexpr size_t kMostBytesRead = 4 * kLargestRequestBytes;
constexpr int kWaitingConnections = 512;
constexpr std::string_view kBearerPrefix = "Bearer ";
// A dot would leave out a path with a line break, whose body the library would then read without a bound.
constexpr char kAnyPath[] = R"([\s\S]*)";

ApiRequest DescribeRequest(const httplib::Request& request) {
    ApiRequest described{.method = request.method, .path = request.path};
    for (const auto& [name, value] : request.params) described.query.Add(name, value);
    for (const auto& [name, value] : request.headers) described.headers.Add(name, value);
    const std::string authorization = described.Header("Authorization");
    if (authorization.starts_with(kBearerPrefix)) described.bearerToken = authorization.substr(kBearerPrefix.size());
    described.deviceId = described.Header("X-Device-Uuid");
    return described;
}

void Respond(httplib::Response& response, const RawReply& reply) {
    response.status = reply.status;
    response.set_content(reply.body, reply.contentType);
}

httplib::Server::HandlerResponse RefuseUnspoken(const httplib::Request& request, httplib::Response& response) {
    if (!request.ranges.empty()) {
        // Many ranges of one picture add up to thousands of times its size. The library would cut up a body here too.
        response.status = 416;
        return httplib::Server::HandlerResponse::Handled;
    }
    // The library would read these bodies by itself, without a bound.
    const bool spoken = request.method == "GET" || request.method == "POST" || request.method == "PUT";
    if (spoken && !request.is_multipart_form_data()) return httplib::Server::HandlerResponse::Unhandled;
    Respond(response,
            ApiRefusal(spoken ? 415 : 405, ApiRefusal::kBadRequest, "this server takes no such request").Reply());
    return httplib::Server::HandlerResponse::Handled;
}

// Counts the bytes as they are unpacked, since a body need not say its length, or may be compressed.
RawReply ReadAndAnswer(const httplib::Request& request, const httplib::ContentReader& read,
                       const HttpListener::Answer& answer) {
    std::string body;
    size_t total = 0;
    const bool whole = read([&](const char* bytes, size_t count) {
        total += count;
        if (total <= kLargestRequestBytes) body.append(bytes, count);
        return total <= kMostBytesRead;
    });
    if (total > kLargestRequestBytes)
        return ApiRefusal(413, ApiRefusal::kBadRequest, "the request is too large").Reply();
    if (!whole) return ApiRefusal(400, ApiRefusal::kBadRequest, "the request cannot be read").Reply();
    return answer(DescribeRequest(request), body);
}

}  // namespace

HttpListener::HttpListener(int port, Answer answer) : server(std::make_unique<ImpatientServer>()), port_(port) {
    const auto withoutBody = [answer](const httplib::Request& request, httplib::Response& response) {
        Respond(response, answer(DescribeRequest(request), ""));
    };
    const auto withBody = [answer](const httplib::Request& request, httplib::Response& response,
                                   const httplib::ContentReader& read) {
        Respond(response, ReadAndAnswer(request, read, answer));
    };
    server->Get(kAnyPath, withoutBody).Post(kAnyPath, withBody).Put(kAnyPath, withBody);
    server->set_pre_routing_handler(RefuseUnspoken);
    server->set_tcp_nodelay(true);
    // The library's default would let a second server share the port.
    server->set_socket_options([this](socket_t socket) {
        listeningSocket = socket;
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });

    if (port == 0) port_ = server->bind_to_any_port(kAddress);
    if (port == 0 ? port_ < 0 : !server->bind_to_port(kAddress, port))
        throw GameError(fmt::format("the server cannot listen on port {}", port));
    // The library was built with a backlog of 5; listening again widens it.
    listen(listeningSocket, kWaitingConnections);
    thread = std::thread([this] { server->listen_after_bind(); });
    // Stopping it any earlier would go unheard.
    while (!server->is_running()) std::this_thread::yield();
}

HttpListener::~HttpListener() {
    server->stop();
    thread.join();
}
