#include "standin/http/ImpatientServer.h"

#include <poll.h>

namespace {

// Enough for a full guild of games with two requests each.
constexpr int kAnsweringThreads = 64;
// As long as the game waits for a reply.
constexpr double kPatienceSeconds = 30;
constexpr double kPatienceSecondsInACrowd = 1;
// Of headers, and of the lines between a body's chunks. The library would keep any length of them.
constexpr size_t kMostBytesOfLines = 64 << 10;
// Patience may run out at once, when others come or the server stops.
constexpr int kMillisecondsBetweenLooks = 100;

class CountingPool : public httplib::TaskQueue {
public:
    // Nothing, or in newer versions of the library whether there was room.
    using Taken = decltype(std::declval<TaskQueue&>().enqueue({}));

    explicit CountingPool(std::atomic<int>& connections) : connections(connections) {}

    Taken enqueue(std::function<void()> answer) override {
        ++connections;
        return threads.enqueue(std::move(answer));
    }
    void shutdown() override { threads.shutdown(); }

private:
    std::atomic<int>& connections;
    httplib::ThreadPool threads{kAnsweringThreads};
};

class ClientStream : public httplib::Stream {
public:
    ClientStream(socket_t descriptor, std::function<double()> patienceSeconds)
        : descriptor(descriptor), patienceSeconds(std::move(patienceSeconds)) {}
    ~ClientStream() override {
        shutdown(descriptor, SHUT_RDWR);
        close(descriptor);
    }

    bool is_readable() const override { return WaitFor(POLLIN); }
    bool is_writable() const override { return WaitFor(POLLOUT); }

    // The library reads lines, and only those, byte by byte.
    ssize_t read(char* bytes, size_t size) override {
        if (size == 1 && ++bytesOfLines > kMostBytesOfLines) return -1;
        if (unread.empty()) {
            // A client that never pauses would otherwise hold up a server that stops.
            const bool goesOn = patienceSeconds() > 0 && is_readable();
            const ssize_t count = goesOn ? recv(descriptor, buffer.data(), buffer.size(), 0) : -1;
            if (count <= 0) return count;
            unread = {buffer.data(), static_cast<size_t>(count)};
        }
        const size_t taken = unread.copy(bytes, size);
        unread.remove_prefix(taken);
        return static_cast<ssize_t>(taken);
    }

    ssize_t write(const char* bytes, size_t size) override {
        for (size_t sent = 0; sent < size;) {
            const ssize_t count =
                is_writable() ? send(descriptor, bytes + sent, size - sent, MSG_DONTWAIT | MSG_NOSIGNAL) : -1;
            if (count < 0) return -1;
            sent += count;
        }
        return static_cast<ssize_t>(size);
    }

    socket_t socket() const override { return descriptor; }
    // All clients are on this machine.
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}

private:
    bool WaitFor(short event) const {
        using Clock = std::chrono::steady_clock;
        pollfd awaited{.fd = descriptor, .events = event};
        if (poll(&awaited, 1, 0) > 0) return true;
        while (secondsWaited < patienceSeconds()) {
            const Clock::time_point start = Clock::now();
            const bool ready = poll(&awaited, 1, kMillisecondsBetweenLooks) > 0;
            secondsWaited += std::chrono::duration<double>(Clock::now() - start).count();
            if (ready) return true;
        }
        return false;
    }

    socket_t descriptor;
    std::function<double()> patienceSeconds;
    mutable double secondsWaited = 0;
    std::array<char, 4096> buffer;
    std::string_view unread;
    size_t bytesOfLines = 0;
};

}  // namespace

ImpatientServer::ImpatientServer() {
    new_task_queue = [this] { return new CountingPool(connections); };
}

bool ImpatientServer::process_and_close_socket(socket_t socket) {
    bool closed = false;
    // A connection that stayed open would hold up the end of the game.
    constexpr bool kCloseAfterwards = true;
    ClientStream stream(socket, [this] { return PatienceSeconds(); });
    const auto answer = [&](auto& client) {
        if constexpr (requires { process_request(client, kCloseAfterwards, closed, nullptr); }) {
            return process_request(client, kCloseAfterwards, closed, nullptr);
        } else {
            // Newer versions of the library also want to know both ends.
            return process_request(client, "", 0, "", 0, kCloseAfterwards, closed, nullptr);
        }
    };
    const bool answered = answer(stream);
    --connections;
    return answered;
}

double ImpatientServer::PatienceSeconds() const {
    const bool stopping = svr_sock_ == INVALID_SOCKET;
    if (stopping) return 0;
    return connections > kAnsweringThreads ? kPatienceSecondsInACrowd : kPatienceSeconds;
}
