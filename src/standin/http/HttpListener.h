#pragma once

#include <functional>
#include <memory>
#include <thread>

#include "standin/server/Api.h"

namespace httplib {
class Server;
}

// Accepts HTTP requests of a bounded size on the loopback address for as long as it lives.
class HttpListener {
public:
    static constexpr char kAddress[] = "127.0.0.1";

    // Called on the listener's threads, with the body still as text.
    using Answer = std::function<RawReply(ApiRequest request, const std::string& body)>;

    // Port 0 takes any that is free. Throws when the port is taken.
    HttpListener(int port, Answer answer);
    ~HttpListener();

    int port() const { return port_; }

private:
    std::unique_ptr<httplib::Server> server;
    int port_;
    int listeningSocket = -1;
    std::thread thread;
};
