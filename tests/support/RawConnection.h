#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/base/Strings.h"

// A connection to a server on this machine, for what the game's own client would never send, and for many at once.
class RawConnection {
public:
    explicit RawConnection(std::string_view url) {
        const sockaddr_in address{.sin_family = AF_INET,
                                  .sin_port = htons(Strings::Parse<uint16_t>(url.substr(url.rfind(':') + 1))),
                                  .sin_addr = {htonl(INADDR_LOOPBACK)}};
        connect(descriptor, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    }
    RawConnection(const RawConnection&) = delete;
    ~RawConnection() { close(descriptor); }

    void Send(std::string_view bytes) const { send(descriptor, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    // Reads the whole reply, and returns its status, or 0 when none came.
    int Status() const {
        constexpr std::string_view kVersion = "HTTP/1.1 ";
        std::string reply;
        char bytes[4096];
        for (ssize_t count = 0; (count = read(descriptor, bytes, sizeof bytes)) > 0;) reply.append(bytes, count);
        return reply.starts_with(kVersion) ? Strings::Parse<int>(reply.substr(kVersion.size(), 3)) : 0;
    }

    // Whether the server has neither answered nor hung up.
    bool IsWaiting() const {
        char byte = 0;
        return recv(descriptor, &byte, 1, MSG_PEEK | MSG_DONTWAIT) < 0 && errno == EAGAIN;
    }

private:
    int descriptor = socket(AF_INET, SOCK_STREAM, 0);
};
