#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <fmt/format.h>
#include <gtest/gtest.h>

// A port on this machine. It takes connections, and stays silent unless told to answer.
class LocalPort {
public:
    LocalPort() {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        listen(listener, 8);
        // So that a request which never comes fails the test, and does not hang it.
        const timeval patience{.tv_sec = 60};
        setsockopt(listener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        url = fmt::format("http://127.0.0.1:{}/path", ntohs(address.sin_port));
    }
    ~LocalPort() { close(listener); }

    // Reads one request up to its expected ending, sends the reply, and returns the request.
    std::string Answer(std::string_view reply, std::string_view ending = "\r\n\r\n") const {
        const int connection = accept(listener, nullptr, nullptr);
        std::string request;
        for (char byte = 0; !request.ends_with(ending) && read(connection, &byte, 1) == 1;) request += byte;
        send(connection, reply.data(), reply.size(), MSG_NOSIGNAL);
        close(connection);
        return request;
    }

    std::string url;

private:
    int listener = socket(AF_INET, SOCK_STREAM, 0);
};
