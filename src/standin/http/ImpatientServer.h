#pragma once

#include <atomic>

#include <httplib.h>

// The library's server bounds each of its waits for a client, but not their sum, so one that sends a byte a second
// could keep a thread for good. This one adds the waits up, and gives the client up sooner while others wait for its
// thread.
class ImpatientServer : public httplib::Server {
public:
    ImpatientServer();

private:
    bool process_and_close_socket(socket_t socket) override;
    // How long a client may keep a thread waiting over the whole request, as things stand.
    double PatienceSeconds() const;

    // Those that wait for a thread as well.
    std::atomic<int> connections = 0;
};
