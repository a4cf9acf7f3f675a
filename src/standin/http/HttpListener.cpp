#include "standin/http/HttpListener.h"

#include <httplib.h>

namespace {

constexpr size_t kLargestRequestBytes = 2 << 20;
constexpr size_t kAnsweringThreads = 4;
constexpr std::string_view kBearerPrefix = "Bearer ";

ApiRequest DescribeRequest(const httplib::Request& request) {
    const std::string authorization = request.get_header_value("Authorization");
    return {.method = request.method,
            .path = request.path,
            .bearerToken = authorization.starts_with(kBearerPrefix) ? authorization.substr(kBearerPrefix.size()) : "",
            .deviceId = request.get_header_value("X-Device-Uuid")};
}

}  // namespace

HttpListener::HttpListener(int port, Answer answer) : server(std::make_unique<httplib::Server>()), port_(port) {
    const auto handle = [answer = std::move(answer)](const httplib::Request& request, httplib::Response& response) {
        const RawReply reply = answer(DescribeRequest(request), request.body);
        response.status = reply.status;
        response.set_content(reply.body, reply.contentType);
    };
    server->Get(".*", handle).Post(".*", handle);
    server->new_task_queue = [] { return new httplib::ThreadPool(kAnsweringThreads); };
    server->set_payload_max_length(kLargestRequestBytes);
    server->set_tcp_nodelay(true);
    // A connection that stayed open would hold up the end of the game.
    server->set_keep_alive_max_count(1);
    // The library's default would let a second server share the port.
    server->set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });

    if (port == 0) port_ = server->bind_to_any_port(kAddress);
    if (port == 0 ? port_ < 0 : !server->bind_to_port(kAddress, port))
        throw GameError(fmt::format("the server cannot listen on port {}", port));
    thread = std::thread([this] { server->listen_after_bind(); });
    // Stopping it any earlier would go unheard.
    while (!server->is_running()) std::this_thread::yield();
}

HttpListener::~HttpListener() {
    server->stop();
    thread.join();
}
